#pragma once

#include <string>

#include "AdSource/AdSource.h"

namespace adsource {

// What is known about where the installation came from. It is stored for later runs.
class AdSourceData {
public:
    static AdSourceData* getInstance();

    // Returns the last answer of this kind of source. If there is none, the result has the type `FROM_NONE`.
    AdSource getSource(AdSourceFromType type) const;
    void saveAdSource(const AdSource& source);
    // Returns the best answer of all sources so far. If there is none, the result has the type `FROM_NONE`.
    AdSource getMaxPrioritySource() const;
    void saveMaxPrioritySource(const AdSource& source);

    // Tells whether this kind of source has answered. Sources that have answered are not asked again.
    bool isSourceRequestFinished(AdSourceFromType type) const;
    void setSourceReuestFinished(AdSourceFromType type);

    bool isIgnoreS2SRequestSent() const;
    void onIgnoreS2SRequestSent();

    // Returns the log of the requests to the sources and of their answers.
    std::string getSourceLogString() const;
    void addAndSaveLog(const std::string& entry);  // adds the entry, unless the log is full
    void addAndSaveLog(const std::string& tag, const std::string& text);

    // Tells whether all that is known about the installation's source has been uploaded to the server.
    bool isLogSynched() const;
    void setLogSynched(bool synched);

private:
    AdSourceData() = default;
};

}  // namespace adsource
