#pragma once
// What is known of the installation's source, across runs of the game.

#include <string>

#include "AdSource/AdSource.h"

namespace adsource {

class AdSourceData {
public:
    static AdSourceData* getInstance();

    // The last answer of each kind, and the best of all. One of `FROM_NONE` stands for none.
    AdSource getSource(AdSourceFromType type) const;
    void saveAdSource(const AdSource& source);
    AdSource getMaxPrioritySource() const;
    void saveMaxPrioritySource(const AdSource& source);

    // Kinds that have answered are not asked again.
    bool isSourceRequestFinished(AdSourceFromType type) const;
    void setSourceReuestFinished(AdSourceFromType type);

    bool isIgnoreS2SRequestSent() const;
    void onIgnoreS2SRequestSent();

    // What was asked and answered. A full log takes no more.
    std::string getSourceLogString() const;
    void addAndSaveLog(const std::string& entry);
    void addAndSaveLog(const std::string& tag, const std::string& text);

    // Does the server know all that has been found?
    bool isLogSynched() const;
    void setLogSynched(bool synched);

private:
    AdSourceData() = default;
};

}  // namespace adsource
