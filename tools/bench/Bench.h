#pragma once
// The list of everything that `bench` measures. A family of measures is one function in a file of its own. A
// `Family` object in that file puts the function on the list:
//
//   void measureTimers(Bench& bench) {
//       bench.measure("timers", [] { return Measured{.value = ..., .unit = "x", .limit = 3}; });
//   }
//   const Family family(measureTimers);
//
// Where a limit is needed, prefer a ratio of two things that are measured in the same run: it means the same
// on every machine.

#include <chrono>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

struct Measured {
    double value = 0;
    std::string unit = {};  // the unit of `value`; empty for a plain count, which is printed without decimals
    std::optional<double> limit = {};
    std::string remark = {};
};

class Bench {
public:
    // Chooses what `measure` runs: the measures with these names, and for a name such as "search" also those
    // whose names begin with "search.". Without names, all measures run.
    explicit Bench(std::vector<std::string> names) : names(std::move(names)) {}

    // Runs the measure if its name is wanted, and prints its result in one line.
    void measure(const std::string& name, const std::function<Measured()>& run);

    int count() const { return printed; }
    const std::set<std::string>& getOthers() const { return others; }

private:
    std::vector<std::string> names;
    std::set<std::string> others;  // the name of each measure that was not wanted, up to the first dot
    int printed = 0;
};

struct Family {
    explicit Family(void (*measures)(Bench&)) { all().push_back(measures); }
    static std::vector<void (*)(Bench&)>& all();
};

template <class Work>
double millisecondsOf(Work work) {
    const auto start = std::chrono::steady_clock::now();
    work();
    return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}
