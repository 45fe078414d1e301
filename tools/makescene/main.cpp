// makescene SOURCE TARGET [--scenes FOLDER] [--resources FOLDER]... [--dependencies FILE]
//
// Turns a scene that people write into the file that the game reads. Looks for nested scenes and trees in the
// folder of --scenes, for pictures and other files in those of --resources. Tells mistakes as "file:line:
// text".

#include <google/protobuf/io/coded_stream.h>
#include <google/protobuf/io/zero_copy_stream_impl_lite.h>

#include <cstdio>
#include <map>

#include "../DependencyRule.h"
#include "SceneWriter.h"
#include "Templates.h"
#include "engine/services/WholeFile.h"

namespace fs = std::filesystem;

namespace scenes {

namespace {

struct Order {
    fs::path source, target, scenes, dependencies;
    std::vector<fs::path> resources;
};

// Turns the source of a scene, and those of all scenes nested in it, into scene files. Each source is read
// only once.
class Scenes {
public:
    Scenes(const Order& order, std::set<fs::path>& files) : order_(order), files_(files) {}

    const LumoraInfo::ZubFile& get(const fs::path& source, Report& report) {
        const auto done = done_.find(source);
        if (done != done_.end()) return done->second;
        if (!open_.insert(source).second) throw Mistake("expected no scene that nests itself");
        std::set<fs::path> read;
        const std::vector<Line> lines = Templates(report, read).read(source);
        files_.merge(read);
        Resources resources(order_.resources, files_);
        const auto nested = [this](const std::string& file) -> const LumoraInfo::ZubFile& {
            return getNested(file);
        };
        Trees trees(report, resources, nested, order_.scenes, files_);
        SceneWriter writer(report, resources, trees, nested);
        LumoraInfo::ZubFile scene = writer.write(lines, source.extension() == ".batchscene");
        open_.erase(source);
        return done_[source] = std::move(scene);
    }

private:
    // Returns a nested scene by its file name: "a/b.lumora" is made from "a/b.scene", "a/b.batchlumora" from
    // "a/b.batchscene".
    const LumoraInfo::ZubFile& getNested(const std::string& file) {
        fs::path source = order_.scenes / file;
        const bool isBatch = source.extension() == ".batchlumora";
        source.replace_extension(isBatch ? ".batchscene" : ".scene");
        if ((!isBatch && !file.ends_with(".lumora")) || !fs::exists(source)) {
            throw Mistake("expected a scene file such as popups/rate.lumora, found " + file);
        }
        Report ownMistakes;
        const LumoraInfo::ZubFile& scene = get(source, ownMistakes);
        if (!ownMistakes.getMistakes().empty())
            throw Mistake("expected a scene without mistakes, found some in " + file);
        return scene;
    }

    const Order& order_;
    std::set<fs::path>& files_;
    std::map<fs::path, LumoraInfo::ZubFile> done_;
    std::set<fs::path> open_;
};

// Returns the bytes of a scene file. The same scene always gives the same bytes.
std::string serialized(const LumoraInfo::ZubFile& scene) {
    std::string bytes;
    google::protobuf::io::StringOutputStream stream(&bytes);
    google::protobuf::io::CodedOutputStream coded(&stream);
    coded.SetSerializationDeterministic(true);
    scene.SerializeToCodedStream(&coded);
    coded.Trim();
    return bytes;
}

bool makeScene(const Order& order) {
    Report report;
    std::set<fs::path> files;
    std::string bytes;
    report.at(order.source.string(), [&] {
        bytes = serialized(Scenes(order, files).get(order.source, report));
        if (!LumoraInfo::ZubFile().ParseFromString(bytes))
            throw Mistake("expected UTF-8, and fewer than 90 levels of nodes");
    });
    for (const std::string& mistake : report.getMistakes()) std::fprintf(stderr, "%s\n", mistake.c_str());
    if (!report.getMistakes().empty()) return false;
    fs::create_directories(fs::absolute(order.target).parent_path());
    return engine::replaceWholeFile(order.target, bytes) &&
           (order.dependencies.empty() ||
            engine::replaceWholeFile(order.dependencies, dependencyRule(order.target, files)));
}

}  // namespace

}  // namespace scenes

int main(int count, char** arguments) {
    scenes::Order order;
    std::vector<fs::path> plain;
    bool isKnown = true;
    for (int i = 1; i < count; ++i) {
        const std::string option = arguments[i];
        if (!option.starts_with("--")) {
            plain.push_back(option);
            continue;
        }
        const fs::path value = i + 1 < count ? arguments[++i] : "";
        if (option == "--scenes")
            order.scenes = value;
        else if (option == "--resources")
            order.resources.push_back(value);
        else if (option == "--dependencies")
            order.dependencies = value;
        else
            isKnown = false;
    }
    if (!isKnown || plain.size() != 2) {
        std::fprintf(stderr,
                     "usage: makescene SOURCE TARGET [--scenes FOLDER] [--resources FOLDER]... "
                     "[--dependencies FILE]\n");
        return 2;
    }
    order.source = plain[0];
    order.target = plain[1];
    return scenes::makeScene(order) ? 0 : 1;
}
