/*
 * Puts the process-wide attribution objects and their saved keys back to a blank state before each
 * test, since both outlive a single one. The constructor clears the store and the request states,
 * loads settings, then resets the hub and installs the Java answers.
 */
#pragma once

#include "AdSource/AdSourceData.h"
#include "AdSource/AdSourceNetStates.h"
#include "AdSource/AdSourceUtils.h"
#include "AdSource/JavaAnswers.h"
#include "engine/files/FileUtils.h"
#include "sdk/core/KestroAppConfig.h"
#include "sdk/tracking/TrackingTest.h"

// Base of tests about the installation's source: nothing is known yet, and Google is not asked.
class AttributionTest : public TrackingTest {
protected:
    AttributionTest() {
        for (int type = 0; type < 7; ++type) {
            store.remove("asd213_b1_" + std::to_string(type));
            store.remove("asd213_c1_" + std::to_string(type));
            states.onNetStateChanged(static_cast<adsource::ADSOURCE_NET_TYPE>(type),
                                     adsource::NET_STATE_IDLE);
        }
        // A key that the tested code saves but that is absent here would carry over into the next
        // test.
        for (const char* const key :
             {"asd213_z1", "asd213_a1", "asd213_d1", "adsource_logs2", "adsource_idfa", "adsource_idfa_real",
              "UnityEventsSaveKey_AdRevenueOldTime", "UnityEventsSaveKey_AdRevenueEcmpCount",
              "UnityEventsSaveKey_CampaignId", "UnityEventsSaveKey_GameRid", "UnityEventsSaveKey_GameId",
              "UnityEventsSaveKey_AdRevenueTsLog", "UnityEventsSaveKey_SessionTsLog",
              "UnityEventsSaveKey_InstallTime"}) {
            store.remove(key);
        }
        readSettings();
        file.saveFirstVersionCode();
        // A test that wants this request removes `asd213_c1_4` first.
        data.setSourceReuestFinished(adsource::FROM_GOOGLE_S2S);
        // Assigned in place, so the reference below stays valid.
        hub = {};
        installAdSourceAnswers();
    }

    static void readSettings() {
        engine::FileUtils& files = *engine::FileUtils::getInstance();
        const std::string path = files.baseWritablePath() + "app.txt";
        files.writeText(
            "version = 3\n[gs2s]\nisRequestGoogleS2S = yes\ngoogleS2SToken = t\n"
            "googleS2SLinkId = l\n",
            path);
        files.setSearchPaths({files.baseWritablePath()});
        // The file has to exist and be on the search path by now; afterwards it can go.
        KestroAppConfig::getInstance();
        files.removeFile(path);
    }

    // These references are bound before the constructor's body runs, which already uses them.
    adsource::AdSourceData& data = *adsource::AdSourceData::getInstance();
    adsource::AdSourceNetStates& states = *adsource::AdSourceNetStates::getInstance();
    adsource::AdSourceUtils& hub = *adsource::AdSourceUtils::getInstance();
};
