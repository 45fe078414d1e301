#include "Bench.h"

#include <algorithm>
#include <cstdio>

void Bench::measure(const std::string& name, const std::function<Measured()>& run) {
    const bool wanted = names.empty() || std::ranges::any_of(names, [&](const std::string& each) {
                            return name == each || name.starts_with(each + ".");
                        });
    if (!wanted) return;
    const Measured measured = run();
    const int decimals = measured.unit.empty() ? 0 : 3;
    std::printf("%-22s %10.*f %-2s", name.c_str(), decimals, measured.value, measured.unit.c_str());
    if (measured.limit) std::printf(" limit %g", *measured.limit);
    if (!measured.remark.empty()) std::printf("  %s", measured.remark.c_str());
    std::printf("\n");
    std::fflush(stdout);
    ++printed;
}

std::vector<void (*)(Bench&)>& Family::all() {
    static std::vector<void (*)(Bench&)> families;
    return families;
}

// bench [NAME...]
int main(int count, char** arguments) {
    Bench bench({arguments + 1, arguments + count});
    for (const auto measures : Family::all()) measures(bench);
    if (bench.count() > 0) return 0;
    std::fprintf(stderr, "bench: nothing is measured under that name\n");
    return 1;
}
