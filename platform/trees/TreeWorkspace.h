#pragma once
// What all trees share: where their files lie, the clock that waits read, and the trees loaded so far.

#include <memory>
#include <string>

namespace trees {
struct Tree;
struct Vocabulary;
}  // namespace trees

// For the main thread.
class TreeWorkspace {
public:
    static constexpr int xml = 1;

    static TreeWorkspace* getInstance();

    // Stands in front of every path that the file manager is asked for.
    void setFilePath(const std::string& path);

    // XML is the only one.
    void setFileFormat(int format);

    // Since any start; waits compare.
    void setFrame(int frame);
    void setTime(double seconds);
    int frame() const;
    double time() const;

    // Forgets all trees and has the loader take back the types of agents. Agents keep their current trees.
    void cleanup();

private:
    friend class TreeAgent;
    struct State;

    TreeWorkspace();

    // Null when the tree cannot be loaded, or is not loaded yet.
    std::shared_ptr<const trees::Tree> load(const std::shared_ptr<const trees::Vocabulary>& vocabulary,
                                            const std::string& path);
    std::shared_ptr<const trees::Tree> find(const trees::Vocabulary* vocabulary,
                                            const std::string& path) const;

    std::unique_ptr<State> state_;
};
