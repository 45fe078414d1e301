/*
 * Runs the measures that the command line names and prints one line for each. Family objects fill
 * the list before main starts; main then hands one Bench to each family, which calls measure for
 * its parts. If nothing was printed, main lists the names gathered from the skipped measures and
 * returns 2.
 */
#include "Bench.h"

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>

void Bench::measure(const std::string& name, const std::function<Measured()>& run) {
    const bool wanted = names.empty() || std::ranges::any_of(names, [&](const std::string& each) {
                            // The dot keeps "line" from choosing "lines.long", while "lines" does
                            // choose it.
                            return name == each || name.starts_with(each + ".");
                        });
    if (!wanted) {
        // Without a dot, find returns npos and substr keeps the whole name.
        others.insert(name.substr(0, name.find('.')));
        return;
    }
    const Measured measured = run();
    const int decimals = measured.unit.empty() ? 0 : 3;
    std::printf("%-22s %10.*f", name.c_str(), decimals, measured.value);
    if (!measured.unit.empty()) std::printf(" %-2s", measured.unit.c_str());
    if (measured.limit) std::printf(" limit %g", *measured.limit);
    if (!measured.remark.empty()) std::printf("  %s", measured.remark.c_str());
    std::printf("\n");
    std::fflush(stdout);
    ++printed;
}

std::vector<void (*)(Bench&)>& Family::all() {
    // Made at the first call, because Family objects in other files may be constructed before the
    // plain statics of this one.
    static std::vector<void (*)(Bench&)> families;
    return families;
}

namespace {

// A temporary folder for the game's data, so that measuring does not change the player's own game.
class DataFolder {
public:
    DataFolder() {
        if (std::getenv("BENCH_GAME")) return;  // this is a child process, and its parent has made a folder
        // mkdtemp replaces the six X in path, which names the real folder afterwards.
        if (!mkdtemp(path.data())) std::perror("bench: no temporary folder"), std::exit(1);
        setenv("GAME_DATA", path.c_str(), true);
        isOwn = true;
    }
    ~DataFolder() {
        std::error_code error;
        if (isOwn) std::filesystem::remove_all(path, error);
    }

private:
    std::string path = (std::filesystem::temp_directory_path() / "benchXXXXXX").string();
    bool isOwn = false;
};

}  // namespace

int main(int count, char** arguments) {
    const DataFolder data;
    Bench bench({arguments + 1, arguments + count});
    for (const auto measures : Family::all()) measures(bench);
    if (bench.count() > 0) return 0;
    std::fputs("usage: bench [NAME...]\nnames:", stderr);
    for (const std::string& name : bench.getOthers()) std::fprintf(stderr, " %s", name.c_str());
    std::fputs("\n", stderr);
    return 2;
}
