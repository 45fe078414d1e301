/*
 * Runs small XML trees against a scripted agent and checks the status, the words and the log that
 * come of them. The fixture keeps the XML in memory, declares the agent's properties and methods
 * to the tree engine and gathers what is logged. `start` writes a tree under a fresh name, loads
 * it and makes it current; `tick` then runs it, and the agent's `story` shows which calls were
 * made and in what order. The engine's workspace is shared by the tests, so the fixture cleans it
 * up at its end.
 */
#include <gtest/gtest.h>

#include <cstring>
#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/services/Log.h"
#include "trees/TreeAgent.h"
#include "trees/TreeFileManager.h"
#include "trees/TreeWorkspace.h"

namespace {

// Files in memory, in place of the game's.
class Files : public TreeFileManager {
public:
    // The keys are paths as the engine asks for them: `load("tree0")` looks for "/tree0.xml",
    // though the log names it without the slash.
    std::map<std::string, std::string> texts;
    // A path that is not found counts in neither, so equal numbers mean that each file opened was
    // also given back.
    int opened = 0, closed = 0;

    // The text is copied into the new file, so a later change of `texts` does not reach a file
    // that is still open.
    TreeFile* FileOpen(const std::string& path, Mode) override {
        const auto found = texts.find(path);
        if (found == texts.end()) return nullptr;
        ++opened;
        return new File(found->second);
    }
    void FileClose(TreeFile* file) override {
        ++closed;
        delete file;
    }

private:
    struct File : TreeFile {
        explicit File(const std::string& text) : text(text) {}
        unsigned GetSize() override { return text.size(); }
        // Keeps no position: a second call would begin at the start again. The caller must ask for
        // the whole text at once and for no more than `GetSize()` bytes, as `memcpy` checks
        // nothing.
        unsigned Read(void* buffer, unsigned count) override {
            std::memcpy(buffer, text.data(), count);
            return 1;
        }
        std::string text;
    };
};

struct Actor : TreeAgent {
    bool won = false;
    int count = 0;
    std::string story;                     // what the tree did, word by word
    // Used up from the front, one for each call of `poll`; once they are gone `poll` gives
    // Success.
    std::vector<TreeStatus> answers;       // of the polls to come
    std::function<void()> inside = [] {};  // what `act` does

    void say(std::string word) { story += word + " "; }
    // Leaves its word as well as its answer, so that the story shows whether a test was worked out
    // at all.
    bool holds(std::string word, bool answer) {
        say(word);
        return answer;
    }
    TreeStatus poll(std::string word) {
        say(word);
        if (answers.empty()) return TreeStatus::Success;
        const TreeStatus answer = answers.front();
        answers.erase(answers.begin());
        return answer;
    }
    // Gives a float, which is why trees must compare it with 3.0 and not 3: the engine does not
    // mix int and float.
    float length(std::string text) const { return static_cast<float>(text.size()); }
    std::string join(std::string a, std::string b) const { return a + b; }
    // The float is there for its type alone: a tree that passes the int 1 must be refused.
    void keep(std::string name, float) { say(name); }
    void act() { inside(); }
    int half() const { return count / 2; }
    // Together with `half` this makes a property without a field of its own. Division drops the
    // remainder, so an odd count does not survive the way there and back: 7 gives 3, which sets 6.
    void setHalf(int value) { count = value * 2; }

    // The strings are the names that trees use. This runs anew for each test, because the cleanup
    // takes the declared types back.
    static void declare() {
        auto& type = TreeType<Actor>::declare("Actor");
        type.property("won", &Actor::won);
        type.property("count", &Actor::count);
        type.property("half", &Actor::half, &Actor::setHalf);
        type.method("say", &Actor::say);
        type.method("holds", &Actor::holds);
        type.method("poll", &Actor::poll);
        type.method("length", &Actor::length);
        type.method("join", &Actor::join);
        type.method("keep", &Actor::keep);
        type.method("act", &Actor::act);
        TreeType<Actor>::publish();
    }
};

class TreeTest : public testing::Test {
protected:
    TreeTest() {
        Actor::declare();
        // The sink holds `this`, so it has to be taken away before `log` is gone.
        engine::setLogSink([this](int, const std::string&, const std::string& text) { log += text + "\n"; });
    }
    // The members outlive this body, so `files` is still there while the agents are destroyed and
    // the workspace is cleaned up.
    ~TreeTest() override {
        for (Actor* actor : actors) TreeAgent::destroy(actor);
        engine::setLogSink(nullptr);
        TreeWorkspace::getInstance()->cleanup();
    }

    // An agent with a tree of its own, ready for the first tick.
    Actor* start(const std::string& elements) {
        // The number of agents so far makes the name new: tree0, tree1 and so on. Under a used
        // name the engine would give the tree it has already read.
        const std::string path = "tree" + std::to_string(actors.size());
        files.texts["/" + path + ".xml"] = "<tree>" + elements + "</tree>";
        actors.push_back(TreeAgent::create<Actor>());
        EXPECT_TRUE(actors.back()->load(path)) << log;
        actors.back()->setCurrent(path);
        return actors.back();
    }

    // Nobody hands this to the engine: constructing a manager is enough to make it the one that is
    // asked.
    Files files;
    std::vector<Actor*> actors;
    std::string log;
};

constexpr TreeStatus success = TreeStatus::Success, failure = TreeStatus::Failure,
                     running = TreeStatus::Running, invalid = TreeStatus::Invalid;

}  // namespace

// The outermost element works as a sequence: in a, no, b the failed check keeps b from being said.
// An empty sequence succeeds, while an empty select fails, as no child of it succeeded. An `<if>`
// whose test is false and which has no `<else>` succeeds.
TEST_F(TreeTest, ElementsEndAsTheirChildrenLetThem) {
    const std::string a = "<do call=\"say('a')\"/>", b = "<do call=\"say('b')\"/>";
    const std::string yes = "<check test='true'/>", no = "<check test='false'/>";
    const struct {
        std::string elements;
        TreeStatus status;
        std::string story;
    } cases[] = {
        {"", success, ""},
        {a + b, success, "a b "},
        {a + no + b, failure, "a "},
        {"<select>" + no + a + b + "</select>", success, "a "},
        {"<select>" + no + "<sequence>" + a + no + "</sequence></select>" + b, failure, "a "},
        {"<select/>", failure, ""},
        {"<always>" + a + no + b + "</always>" + b, success, "a b "},
        {"<if test='true'>" + a + "<else>" + b + "</else></if>", success, "a "},
        {"<if test='false'>" + a + "<else>" + b + no + "</else></if>", failure, "b "},
        {"<if test='false'>" + a + "</if>" + b, success, "b "},
        {"<if test='true'>" + yes + no + "</if>" + b, failure, ""},
    };
    for (const auto& [elements, status, story] : cases) {
        Actor* const actor = start(elements);
        EXPECT_EQ(actor->tick(), status) << elements;
        EXPECT_EQ(actor->story, story) << elements;
    }
}

TEST_F(TreeTest, ARunningPollStopsTheTickAndIsCalledAgain) {
    Actor* const actor = start(R"xml(
        <do call="say('notice')"/>
        <if test="holds('test', true)"><always><do call="poll('poll')"/></always></if>
        <do call="say('end')"/>)xml");
    // The first three answers belong to one run through the tree, spread over three ticks; the
    // fourth is for the run after it.
    actor->answers = {running, running, success, invalid};

    EXPECT_EQ(actor->tick(), running);
    EXPECT_EQ(actor->story, "notice test poll ");
    EXPECT_EQ(actor->tick(), running);
    EXPECT_EQ(actor->tick(), success);
    // "notice" and "test" stand here once although there were three ticks: a tick goes on at the
    // running call and does not work out the tests above it again.
    EXPECT_EQ(actor->story, "notice test poll poll poll end ");

    actor->story.clear();
    EXPECT_EQ(actor->tick(), success) << "a poll that gives invalid has failed, which <always> forgives";
    EXPECT_EQ(actor->story, "notice test poll end ") << "the tree begins anew";
}

TEST_F(TreeTest, WaitsReadTheClock) {
    TreeWorkspace* const clock = TreeWorkspace::getInstance();
    Actor* const seconds = start(R"xml(<do call="say('a')"/><wait seconds="0.5"/><do call="say('b')"/>)xml");
    Actor* const rounded = start(R"xml(<wait seconds="0.1"/>)xml");
    // Two frames from frame 7 end in frame 9, the third tick. The waits for 0 frames and for -1
    // seconds end within that same tick.
    Actor* const frames = start(R"xml(<wait frames="2"/><wait frames="0"/><wait seconds="-1.0"/>)xml");
    const struct {
        double time;
        TreeStatus seconds, rounded, frames;
    } ticks[] = {
        {10.0, running, running, running},
        {10.1, running, success, running},
        {10.4, running, running, success},
        {10.5, success, success, running},
    };
    int frame = 7;
    for (const auto& tick : ticks) {
        clock->setTime(tick.time);
        clock->setFrame(frame++);
        EXPECT_EQ(seconds->tick(), tick.seconds) << tick.time;
        EXPECT_EQ(rounded->tick(), tick.rounded) << tick.time;
        EXPECT_EQ(frames->tick(), tick.frames) << tick.time;
    }
    EXPECT_EQ(seconds->story, "a b ");
}

TEST_F(TreeTest, ValuesAreWorkedOutAtEachCall) {
    Actor* const actor = start(R"xml(
        <set property="count" to="-12"/>
        <set property="half" to="half"/>
        <set property="won" to="holds(join('it\'s ', 'a\\b\n'), true)"/>
        <do call="LogMessage('done')"/>)xml");
    EXPECT_EQ(actor->tick(), success);
    EXPECT_EQ(actor->count, -12);
    EXPECT_TRUE(actor->won);
    EXPECT_EQ(actor->story, "it's a\\b\n ");
    EXPECT_EQ(log, "done\n");

    // Each test gets a new actor, so `won` is false and `count` is 0. That 2 is less than 10 shows
    // that numbers are not compared as text.
    const struct {
        const char* test;
        bool holds;
    } tests[] = {
        {"won", false},          {"won eq false", true},
        {"'a' ne 'b'", true},    {"2 lt 10", true},
        {"2 le 1", false},       {"length('abc') ge 3.0", true},
        {"0.5 gt -0.5", true},   {"join('a', 'b') eq 'ab'", true},
        {" count  eq 0 ", true},
    };
    for (const auto& [test, holds] : tests) {
        EXPECT_EQ(start("<check test=\"" + std::string(test) + "\"/>")->tick(), holds ? success : failure)
            << test;
    }
}

TEST_F(TreeTest, ATreeWithAMistakeIsNotLoadedAndTheLogTellsWhere) {
    const struct {
        std::string xml, line;
    } cases[] = {
        {"<tree>\n\n<do call=\"keep('n', 1)\"/></tree>", "3: argument 2 of keep is float, not int"},
        {"<tree>\n<do call=\"keep('n')\"/></tree>", "2: keep takes 2 arguments, not 1"},
        {"<tree><do call=\"missing()\"/></tree>", "1: there is no method missing"},
        {"<tree><do call=\"won\"/></tree>", "1: only a method can be called"},
        {"<tree><do call=\"say('a'\"/></tree>", "1: a comma or bracket is missing in say"},
        {"<tree><do call=\"say('a)\"/></tree>", "1: a text has no end"},
        {"<tree><do call=\"say('a') b\"/></tree>", "1: \"b\" is too much"},
        {"<tree><check test=\"poll('a')\"/></tree>", "1: a method without a value stands only in <do>"},
        {"<tree><check test=\"count\"/></tree>", "1: a test is bool, not int"},
        {"<tree><check test=\"count eq 1.0\"/></tree>", "1: int cannot be compared with float"},
        {"<tree><check test=\"'a' lt 'b'\"/></tree>", "1: text knows only eq and ne"},
        {"<tree><check test=\"1 is 1\"/></tree>", "1: values are compared by eq, ne, lt, le, gt or ge"},
        {"<tree><set property=\"count\" to=\"99999999999\"/></tree>", "1: 99999999999 is no int"},
        {"<tree><set property=\"count\" to=\"'1'\"/></tree>", "1: int is needed, not text"},
        {"<tree><set property=\"lost\" to=\"1\"/></tree>", "1: there is no property lost"},
        {"<tree><wait seconds=\"1\"/></tree>", "1: float is needed, not int"},
        {"<tree><wait minutes=\"1\"/></tree>", "1: <wait> has other attributes"},
        {"<tree>\n<repeat/></tree>", "2: there is no element <repeat>"},
        {"<tree><else/></tree>", "1: there is no element <else>"},
        {"<tree><if test='won'><else/><do call='act()'/></if></tree>", "1: <else> is not the last in <if>"},
        {"<tree><do call='act()'><select/></do></tree>", "1: <do> holds nothing"},
        {"<tree>act</tree>", "1: text stands between elements"},
        {"<sequence/>", "1: the outermost element is not <tree>"},
        {"<tree>\n<select>\n</tree>", "3: Start-end tags mismatch"},
        {"\x89PNG", "1: No document element found"},
    };
    // One agent serves all cases under one path, which works because a tree that failed to load is
    // not kept.
    TreeAgent* const actor = start("");
    for (const auto& [xml, line] : cases) {
        files.texts["/folder/bad.xml"] = xml;
        log.clear();
        EXPECT_FALSE(actor->load("folder/bad"));
        // The whole log is compared, so a mistake must give exactly one line.
        EXPECT_EQ(log, "folder/bad.xml:" + line + "\n");
    }

    // Nesting without end must not use up the stack.
    std::string deep = "<tree>", calls;
    for (int i = 0; i < 200000; ++i) deep += "<select>", calls += "length(";
    for (int i = 0; i < 200000; ++i) deep += "</select>";
    // The nested elements are well formed and known, so nothing but their depth can make the
    // engine refuse them. The second text does the same with calls inside a value.
    for (const std::string& xml : {deep + "</tree>", "<tree><do call='" + calls + "'/></tree>"}) {
        files.texts["/bad.xml"] = xml;
        EXPECT_FALSE(actor->load("bad"));
    }
}

TEST_F(TreeTest, ATickMayStartOtherAgentsAndAskForItself) {
    Actor* const other = start(R"xml(<do call="say('other')"/>)xml");
    Actor* const actor = start(R"xml(<do call="act()"/><do call="say('end')"/>)xml");
    TreeStatus others = invalid, own = invalid;
    // All of this happens in the middle of the actor's own tick. The inner tick of the same agent
    // answers running and does no step, and the change of tree waits until the outer tick has come
    // to its "end".
    actor->inside = [&] {
        others = other->tick();
        own = actor->tick();
        actor->setCurrent("nowhere");
    };
    EXPECT_EQ(actor->tick(), success);
    EXPECT_EQ(others, success);
    EXPECT_EQ(own, running);
    EXPECT_EQ(actor->story, "end ");
    EXPECT_EQ(actor->tick(), invalid) << "there is no current tree any more";
}

TEST_F(TreeTest, FilesAreReadOnceForEachTypeOfAgent) {
    TreeAgent* const first = start("");
    TreeAgent* const second = start("");
    // The late tree adds two to this: once empty, which fails, and once as `<tree/>`. The second
    // agent then gets what the first has read, and a missing file is never opened.
    const int opened = files.opened;

    EXPECT_FALSE(first->load("late"));
    files.texts["/late.xml"] = "";
    EXPECT_FALSE(first->load("late"));
    EXPECT_EQ(log, "late.xml: there is no such tree\nlate.xml: there is no such tree\n");
    files.texts["/late.xml"] = "<tree/>";
    EXPECT_TRUE(first->load("late"));
    EXPECT_TRUE(second->load("late"));
    EXPECT_EQ(files.opened, opened + 2);
    {
        // While it lives, this manager is asked instead of `files`; its end puts `files` back.
        Files newer;
        EXPECT_FALSE(second->load("later"));
        newer.texts["/later.xml"] = "<tree/>";
        EXPECT_TRUE(second->load("later"));
    }
    // Forgets the trees that were read, so "late" is opened a third time and "later" is looked for
    // where it does not exist.
    TreeWorkspace::getInstance()->cleanup();
    EXPECT_FALSE(second->load("later")) << "the manager before is back";
    EXPECT_TRUE(second->load("late"));
    EXPECT_EQ(files.opened, opened + 3);
    EXPECT_EQ(files.closed, files.opened);
}

TEST_F(TreeTest, TypesAreDeclaredBeforeTheFirstAgentAndTakenBackByTheCleanup) {
    // Being constructed is enough for the engine to know it. `load` comes with the first agent,
    // not with the second, and again with the first one after a cleanup, when the actor's type has
    // to be declared anew.
    struct Loader : TreeLoader {
        std::string calls;
        bool load() override {
            calls += "load ";
            Actor::declare();
            return true;
        }
        bool unLoad() override {
            calls += "unload ";
            return true;
        }
    } loader;
    EXPECT_EQ(loader.calls, "");
    start("");
    start("");
    TreeWorkspace::getInstance()->cleanup();
    start("");
    EXPECT_EQ(loader.calls, "load unload load ");
}
