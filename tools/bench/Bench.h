#pragma once
// The list of everything that `bench` measures. A family of measures is one function in a file of its own,
// which puts itself on the list:
//
//   void measureTimers(Bench& bench) {
//       bench.measure("timers", [] { return Measured{.value = ..., .unit = "x", .limit = 3}; });
//   }
//   const Family family(measureTimers);
//
// A limit is held against a ratio of two things that were measured in the same run, so that it means the same
// on every machine.

#include <chrono>
#include <functional>
#include <optional>
#include <string>
#include <vector>

struct Measured {
    double value = 0;
    std::string unit = {};  // none: a whole number
    std::optional<double> limit = {};
    std::string remark = {};
};

class Bench {
public:
    // Only the measures of these names, or those that begin with one and a dot; all when there is none.
    explicit Bench(std::vector<std::string> names) : names(std::move(names)) {}

    // Runs the measure if it is wanted, and prints its line.
    void measure(const std::string& name, const std::function<Measured()>& run);

    int count() const { return printed; }

private:
    std::vector<std::string> names;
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
