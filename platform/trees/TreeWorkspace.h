#pragma once

#include <memory>
#include <string>

namespace trees {
struct Tree;
struct Vocabulary;
}  // namespace trees

// Holds what all trees share: the folder of their files, the clock for their waits, and the trees loaded so
// far. For the main thread only.
class TreeWorkspace {
public:
    static constexpr int xml = 1;

    static TreeWorkspace* getInstance();

    // Sets the folder of the trees. It stands in front of every path that the file manager gets.
    void setFilePath(const std::string& path);

    // Trees are always read as XML: `xml` changes nothing, and any other format is only logged.
    void setFileFormat(int format);

    // Sets the number of the present frame. Trees that wait for some frames count by this number.
    void setFrame(int frame);
    // Sets the present time in seconds, counted from any moment. Trees that wait for some seconds measure
    // them by this time.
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
    // Returns a tree that was loaded before; null if it was not.
    std::shared_ptr<const trees::Tree> find(const trees::Vocabulary* vocabulary,
                                            const std::string& path) const;

    std::unique_ptr<State> state_;
};
