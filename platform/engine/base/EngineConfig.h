#pragma once

#include <string>

namespace engine {

// Process-wide switches by which the game adjusts the engine. The launch sets them before the first scene is
// built. After that only `setCCBAudioEnable` may be called, on the main thread.
class EngineConfig {
public:
    // The text that is put in front of the names of sound files in timelines of the older scene format.
    static std::string getCcbEfxPrefix() { return ccbEfxPrefix_; }
    static void setCcbEfxPrefix(const std::string& value) { ccbEfxPrefix_ = value; }

    // Whether timelines play their sounds, in both scene formats.
    static bool getCCBAudioEnable() { return ccbAudioEnable_; }
    static void setCCBAudioEnable(bool value) { ccbAudioEnable_ = value; }

    // Whether the custom event "CCB_PLAY_SOUND" is sent for each sound that a timeline of the older scene
    // format plays.
    static bool pushNotificationWhenCCBSoundPlayed() { return pushNotificationWhenCCBSoundPlayed_; }
    static void setPushNotificationWhenCCBSoundPlayed(bool value) {
        pushNotificationWhenCCBSoundPlayed_ = value;
    }

    // Whether nodes of the older scene format hand their opacity down to their children.
    static bool getOpacityCCBEnable() { return opacityCCBEnable_; }
    static void setOpacityCCBEnable(bool value) { opacityCCBEnable_ = value; }

    // Whether nodes of the older scene format hand their colour down to their children.
    static bool getColorCCBEnable() { return colorCCBEnable_; }
    static void setColorCCBEnable(bool value) { colorCCBEnable_ = value; }

    // Whether the sprite frames of scene files are found by name alone, without loading the sheet that the
    // scene file names. For scenes of the older format, the sheet is still loaded when a frame is unknown.
    static bool getIgnoreCCBPath() { return ignoreCCBPath_; }
    static void setIgnoreCCBPath(bool value) { ignoreCCBPath_ = value; }

    // The name of the picture file that is shown in place of missing pictures. If the name is empty, nothing
    // is shown in their place.
    static std::string getDefaultEmptyPic() { return defaultEmptyPic_; }
    static void setDefaultEmptyPic(const std::string& value) { defaultEmptyPic_ = value; }

    // Whether `SpriteFrameCache::findOrLoad` loads the picture file of the same name when a frame is unknown.
    static bool getAutoAddSingleImage2Cache() { return autoAddSingleImage2Cache_; }
    static void setAutoAddSingleImage2Cache(bool value) { autoAddSingleImage2Cache_ = value; }

    // Whether a sound file is replaced by the ".ogg" file of the same name, if there is one.
    static bool isAndroidMp3ReplaceOgg() { return androidMp3ReplaceOgg_; }
    static void setAndroidMp3ReplaceOgg(bool value) { androidMp3ReplaceOgg_ = value; }

    // Whether the ".webp" file of the same name is used instead of a missing picture file.
    static bool isPictureReplaceWebp() { return pictureReplaceWebp_; }
    static void setPictureReplaceWebp(bool value) { pictureReplaceWebp_ = value; }

    // Whether two threads decode pictures instead of one.
    static bool isAddImageAsyncWith2Threads() { return addImageAsyncWith2Threads_; }
    static void setAddImageAsyncWith2Threads(bool value) { addImageAsyncWith2Threads_ = value; }

    // Has no effect: sounds are played from memory on every system.
    static int minAudioCacheSupportAndroidSystemVersion() {
        return minAudioCacheSupportAndroidSystemVersion_;
    }
    static void setMinAudioCacheSupportAndroidSystemVersion(int value) {
        minAudioCacheSupportAndroidSystemVersion_ = value;
    }

    // Whether a particle system restarts when it is shown and stops emitting when it is hidden.
    static bool getParticleVisibleReset() { return particleVisibleReset_; }
    static void setParticleVisibleReset(bool value) { particleVisibleReset_ = value; }

    // Whether the opacity that a particle system inherits darkens the colours of new particles. If that
    // opacity is below 100 of 255, the particles are also blended additively.
    static bool getParticleOpacity() { return particleOpacity_; }
    static void setParticleOpacity(bool value) { particleOpacity_ = value; }

    // Whether particle systems stand still while they are hidden.
    static bool isParticleUpdateOptimize() { return particleUpdateOptimize_; }
    static void setParticleUpdateOptimize(bool value) { particleUpdateOptimize_ = value; }

    // Whether setting the number of particles leaves the emission rate as it is. Otherwise the rate becomes
    // number / life time.
    static bool isCCBParticleUseEmitrate() { return ccbParticleUseEmitrate_; }
    static void setCCBParticleUseEmitrate(bool value) { ccbParticleUseEmitrate_ = value; }

    // Whether particles move along with their particle system. Concerns scene files of the older format, and
    // there the systems whose "texture" is a picture file.
    static bool isCCBParticlePositionTypeSettable() { return ccbParticlePositionTypeSettable_; }
    static void setCCBParticlePositionTypeSettable(bool value) { ccbParticlePositionTypeSettable_ = value; }

    // Whether particles move along with their particle system. Concerns scene files of the older format, and
    // there the systems whose picture is a sprite frame.
    static bool isParticlePositionTypeGroupWhenSetTexture() {
        return particlePositionTypeGroupWhenSetTexture_;
    }
    static void setParticlePositionTypeGroupWhenSetTexture(bool value) {
        particlePositionTypeGroupWhenSetTexture_ = value;
    }

    // Whether particle systems of the older scene format take their sprite frame from the property
    // "displayFrame" instead of "texture".
    static bool isCCBParticleUseTexturePlist() { return ccbParticleUseTexturePlist_; }
    static void setCCBParticleUseTexturePlist(bool value) { ccbParticleUseTexturePlist_ = value; }

    // Whether a label without a font size shows a bitmap font at the size that the font was made for.
    // Otherwise this size is divided by the content scale factor.
    static bool isIgnoreScaleFactor4Label() { return ignoreScaleFactor4Label_; }
    static void setIgnoreScaleFactor4Label(bool value) { ignoreScaleFactor4Label_ = value; }

    // Whether the content offset of horizontal scroll views is limited to 0 or less.
    static bool isScrollViewContentOffsetForceLessThanZero() {
        return scrollViewContentOffsetForceLessThanZero_;
    }
    static void setScrollViewContentOffsetForceLessThanZero(bool value) {
        scrollViewContentOffsetForceLessThanZero_ = value;
    }

    // Whether the whole file of a baked animation stays in memory, even when it is loaded with `partialRead`.
    static bool isCharacterZbCache() { return characterZbCache_; }
    static void setCharacterZbCache(bool value) { characterZbCache_ = value; }

    // Has no effect: nothing reads it.
    static float getMergeScale() { return mergeScale_; }
    static void setMergeScale(float value) { mergeScale_ = value; }

    // Has no effect: nothing reads it.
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
