#pragma once
// What all trees share: where their files lie, the clock that waits read, and the trees loaded so far.

#include <memory>
#include <string>

namespace trees {
struct Tree;
struct Vocabulary;
}  // namespace trees

// To be used on the main thread only.
class TreeWorkspace {
public:
    static constexpr int xml = 1;

    static TreeWorkspace* getInstance();

    // Sets the folder of the trees. It stands in front of every path that the file manager gets.
    void setFilePath(const std::string& path);

    // Only `xml` is possible. Any other format is logged and ignored.
    void setFileFormat(int format);

    // Sets the number of the present frame, which trees compare when they wait for frames.
    void setFrame(int frame);
    // Sets the present time, which trees compare when they wait for seconds. It may count from any moment.
    void setTime(double seconds);
    int frame() const;
    double time() const;

    // Forgets all trees, and has the loader withdraw the types of agents. Agents keep their current trees.
    void cleanup();

private:
    friend class TreeAgent;
    struct State;

    TreeWorkspace();

    // Returns a tree for this type of agent, and loads it first if necessary. If that fails, logs why and
    // returns null.
    std::shared_ptr<const trees::Tree> load(const std::shared_ptr<const trees::Vocabulary>& vocabulary,
                                            const std::string& path);
    // Returns a loaded tree; null if it is not loaded.
    std::shared_ptr<const trees::Tree> find(const trees::Vocabulary* vocabulary,
                                            const std::string& path) const;

    std::unique_ptr<State> state_;
};
