#include "trees/Run.h"

#include "trees/TreeWorkspace.h"

namespace trees {
namespace {

// A wait is over when fewer seconds than this are left, because sums of rounded times may fall a little
// short.
constexpr double tolerance = 0.00001;

TreeStatus statusOf(bool good) {
    return good ? TreeStatus::Success : TreeStatus::Failure;
}

TreeStatus call(const Expression& method, TreeAgent& agent) {
    const Value result = method.evaluate(agent);
    const auto* const status = std::get_if<TreeStatus>(&result);
    if (!status) return TreeStatus::Success;
    return *status == TreeStatus::Invalid ? TreeStatus::Failure : *status;
}

}  // namespace

TreeStatus Run::tick(const Element& element, TreeAgent& agent) {
    switch (element.kind) {
        case Element::Sequence:
            return tickChildren(element, agent, TreeStatus::Success);
        case Element::Select:
            return tickChildren(element, agent, TreeStatus::Failure);
        case Element::Always: {
            const TreeStatus status = tickChildren(element, agent, TreeStatus::Success);
            return status == TreeStatus::Running ? status : TreeStatus::Success;
        }
        case Element::If:
            return tickChoice(element, agent);
        case Element::Check:
            return statusOf(element.test.holds(agent));
        case Element::Do:
            return call(element.value, agent);
        case Element::Set:
            element.property->set(agent, element.value.evaluate(agent));
            return TreeStatus::Success;
        default:
            return wait(element, agent);
    }
}

// Runs the children one after another, from the present one on, as long as each ends with the status `goOn`.
// Returns `goOn` after the last child, or else the status of the child at which it stopped.
TreeStatus Run::tickChildren(const Element& element, TreeAgent& agent, TreeStatus goOn) {
    size_t& child = places_[element.place].child;
    while (child < element.children.size()) {
        const TreeStatus status = tick(element.children[child], agent);
        if (status == TreeStatus::Running) return status;
        if (status != goOn) {
            child = 0;
            return status;
        }
        ++child;
    }
    child = 0;
    return goOn;
}

TreeStatus Run::tickChoice(const Element& element, TreeAgent& agent) {
    auto& test = places_[element.place].test;
    if (!test) test = element.test.holds(agent);
    const TreeStatus status = tick(*test ? element.children.front() : element.children.back(), agent);
    if (status != TreeStatus::Running) test.reset();
    return status;
}

TreeStatus Run::wait(const Element& element, TreeAgent& agent) {
    const bool countsFrames = element.kind == Element::WaitFrames;
    const TreeWorkspace* const workspace = TreeWorkspace::getInstance();
    const double now = countsFrames ? workspace->frame() : workspace->time();
    auto& end = places_[element.place].end;
    if (!end) {
        const Value length = element.value.evaluate(agent);
        end = now + (countsFrames ? std::get<int>(length) : std::get<float>(length));
    }
    if (*end - now > tolerance) return TreeStatus::Running;
    end.reset();
    return TreeStatus::Success;
}

}  // namespace trees
