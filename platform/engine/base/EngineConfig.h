#pragma once
// Process-wide switches by which the game adjusts the engine. The launch sets them before the first scene is
// built; after that only the sound switch changes, on the main thread.

#include <string>

namespace engine {

class EngineConfig {
public:
    // Put in front of the sound file that a timeline of the older scene format names.
    static std::string getCcbEfxPrefix() { return ccbEfxPrefix_; }
    static void setCcbEfxPrefix(const std::string& value) { ccbEfxPrefix_ = value; }

    // Timelines of both scene formats play their sounds.
    static bool getCCBAudioEnable() { return ccbAudioEnable_; }
    static void setCCBAudioEnable(bool value) { ccbAudioEnable_ = value; }

    // Each such sound is announced as "CCB_PLAY_SOUND".
    static bool pushNotificationWhenCCBSoundPlayed() { return pushNotificationWhenCCBSoundPlayed_; }
    static void setPushNotificationWhenCCBSoundPlayed(bool value) {
        pushNotificationWhenCCBSoundPlayed_ = value;
    }

    // Nodes of the older format hand their opacity down.
    static bool getOpacityCCBEnable() { return opacityCCBEnable_; }
    static void setOpacityCCBEnable(bool value) { opacityCCBEnable_ = value; }

    // Nodes of the older format hand their colour down.
    static bool getColorCCBEnable() { return colorCCBEnable_; }
    static void setColorCCBEnable(bool value) { colorCCBEnable_ = value; }

    // Sprite frames of scene files are looked up by name before their sheet is loaded.
    static bool getIgnoreCCBPath() { return ignoreCCBPath_; }
    static void setIgnoreCCBPath(bool value) { ignoreCCBPath_ = value; }

    // Shown in place of a picture that cannot be found; empty for no substitute.
    static std::string getDefaultEmptyPic() { return defaultEmptyPic_; }
    static void setDefaultEmptyPic(const std::string& value) { defaultEmptyPic_ = value; }

    // An unknown frame name is loaded as a single picture.
    static bool getAutoAddSingleImage2Cache() { return autoAddSingleImage2Cache_; }
    static void setAutoAddSingleImage2Cache(bool value) { autoAddSingleImage2Cache_ = value; }

    // A sound file's ".ogg" twin is played when there is one.
    static bool isAndroidMp3ReplaceOgg() { return androidMp3ReplaceOgg_; }
    static void setAndroidMp3ReplaceOgg(bool value) { androidMp3ReplaceOgg_ = value; }

    // A missing picture is looked for as ".webp".
    static bool isPictureReplaceWebp() { return pictureReplaceWebp_; }
    static void setPictureReplaceWebp(bool value) { pictureReplaceWebp_ = value; }

    // Pictures are loaded by two threads instead of one.
    static bool isAddImageAsyncWith2Threads() { return addImageAsyncWith2Threads_; }
    static void setAddImageAsyncWith2Threads(bool value) { addImageAsyncWith2Threads_ = value; }

    // Without effect: sounds are played from memory on every system.
    static int minAudioCacheSupportAndroidSystemVersion() {
        return minAudioCacheSupportAndroidSystemVersion_;
    }
    static void setMinAudioCacheSupportAndroidSystemVersion(int value) {
        minAudioCacheSupportAndroidSystemVersion_ = value;
    }

    // Showing a hidden particle system restarts it, hiding it ends it.
    static bool getParticleVisibleReset() { return particleVisibleReset_; }
    static void setParticleVisibleReset(bool value) { particleVisibleReset_ = value; }

    // Inherited opacity dims the colours of new particles, and lets the faintest ones glow.
    static bool getParticleOpacity() { return particleOpacity_; }
    static void setParticleOpacity(bool value) { particleOpacity_ = value; }

    // Hidden particle systems are not updated.
    static bool isParticleUpdateOptimize() { return particleUpdateOptimize_; }
    static void setParticleUpdateOptimize(bool value) { particleUpdateOptimize_ = value; }

    // A new particle count leaves the emission rate alone.
    static bool isCCBParticleUseEmitrate() { return ccbParticleUseEmitrate_; }
    static void setCCBParticleUseEmitrate(bool value) { ccbParticleUseEmitrate_ = value; }

    // A texture property of an older scene file makes particles move with their system.
    static bool isCCBParticlePositionTypeSettable() { return ccbParticlePositionTypeSettable_; }
    static void setCCBParticlePositionTypeSettable(bool value) { ccbParticlePositionTypeSettable_ = value; }

    // The same for any sprite-frame property.
    static bool isParticlePositionTypeGroupWhenSetTexture() {
        return particlePositionTypeGroupWhenSetTexture_;
    }
    static void setParticlePositionTypeGroupWhenSetTexture(bool value) {
        particlePositionTypeGroupWhenSetTexture_ = value;
    }

    // Particles of older scene files take their frame from "displayFrame", not "texture".
    static bool isCCBParticleUseTexturePlist() { return ccbParticleUseTexturePlist_; }
    static void setCCBParticleUseTexturePlist(bool value) { ccbParticleUseTexturePlist_ = value; }

    // Bitmap fonts keep their own size whatever the content scale.
    static bool isIgnoreScaleFactor4Label() { return ignoreScaleFactor4Label_; }
    static void setIgnoreScaleFactor4Label(bool value) { ignoreScaleFactor4Label_ = value; }

    // Horizontally scrolling views take no offset above 0.
    static bool isScrollViewContentOffsetForceLessThanZero() {
        return scrollViewContentOffsetForceLessThanZero_;
    }
    static void setScrollViewContentOffsetForceLessThanZero(bool value) {
        scrollViewContentOffsetForceLessThanZero_ = value;
    }

    // Baked animations keep their whole file in memory.
    static bool isCharacterZbCache() { return characterZbCache_; }
    static void setCharacterZbCache(bool value) { characterZbCache_ = value; }

    // Read by nobody.
    static float getMergeScale() { return mergeScale_; }
    static void setMergeScale(float value) { mergeScale_ = value; }

    // Read by nobody.
    static bool isAdmobBannerMoveToUpByNumPixels() { return admobBannerMoveToUpByNumPixels_; }
    static void setAdmobBannerMoveToUpByNumPixels(bool value) { admobBannerMoveToUpByNumPixels_ = value; }

private:
    static inline std::string ccbEfxPrefix_;
    static inline bool ccbAudioEnable_ = true;
    static inline bool pushNotificationWhenCCBSoundPlayed_ = false;
    static inline bool opacityCCBEnable_ = false;
    static inline bool colorCCBEnable_ = false;
    static inline bool ignoreCCBPath_ = false;
    static inline std::string defaultEmptyPic_;
    static inline bool autoAddSingleImage2Cache_ = false;
    static inline bool androidMp3ReplaceOgg_ = false;
    static inline bool pictureReplaceWebp_ = false;
    static inline bool addImageAsyncWith2Threads_ = false;
    static inline int minAudioCacheSupportAndroidSystemVersion_ = 17;
    static inline bool particleVisibleReset_ = false;
    static inline bool particleOpacity_ = false;
    static inline bool particleUpdateOptimize_ = false;
    static inline bool ccbParticleUseEmitrate_ = false;
    static inline bool ccbParticlePositionTypeSettable_ = true;
    static inline bool particlePositionTypeGroupWhenSetTexture_ = true;
    static inline bool ccbParticleUseTexturePlist_ = false;
    static inline bool ignoreScaleFactor4Label_ = false;
    static inline bool scrollViewContentOffsetForceLessThanZero_ = false;
    static inline bool characterZbCache_ = true;
    static inline float mergeScale_ = 1;
    static inline bool admobBannerMoveToUpByNumPixels_ = false;
};

}  // namespace engine
