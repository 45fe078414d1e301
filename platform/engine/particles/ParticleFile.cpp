/*
 * Turns a property list into the settings and the picture of an emitter. `readParticleSettings`
 * first makes room for the particles, then copies the settings, those of gravity or radius mode
 * among them, and derives the emission rate. The picture comes last: a known sprite frame is
 * preferred, then a texture by name, then picture data inside the list itself. Unpacked pictures
 * go into the texture cache, so emitters made from the same file share one.
 */
#include "engine/particles/ParticleFile.h"

#include "engine/drawing/Image.h"
#include "engine/drawing/LogOnce.h"
#include "engine/drawing/SpriteFrameCache.h"
#include "engine/drawing/TextureCache.h"
#include "engine/files/Codecs.h"
#include "engine/files/FileUtils.h"
#include "engine/particles/ParticleEmitter.h"

namespace engine {

namespace {

// Returns a path up to its last slash, which is included; empty when there is none.
std::string folderOf(const std::string& name) {
    // Without a slash, `rfind` returns npos, and adding 1 wraps it to 0, which gives an empty
    // string.
    return name.substr(0, name.rfind('/') + 1);
}

// Returns the path of a picture in `folder`. A folder in `name` is ignored. If `folder` is empty,
// returns `name` as it is.
std::string placePicture(const std::string& name, const std::string& folder) {
    if (name.empty() || folder.empty()) return name;
    // "art/fire.png" in the folder "fx/" becomes "fx/fire.png".
    return folder + name.substr(folderOf(name).size());
}

// Switches the notice about missing files off while it tries, since a missing picture may still be
// found as data in the list. The former state is put back, not simply true; a new way out of this
// function has to do that, too.
Texture* loadPicture(const std::string& name) {
    FileUtils* const files = FileUtils::getInstance();
    const bool notice = files->missingFileNotice();
    files->setMissingFileNotice(false);
    TextureCache* const cache = TextureCache::getInstance();
    Texture* const own = cache->loadOwn(name);
    Texture* const texture = own ? own : cache->find(name);
    files->setMissingFileNotice(notice);
    return texture;
}

Texture* unpackPicture(const std::string& text, const std::string& key) {
    TextureCache* const cache = TextureCache::getInstance();
    // Looked up before any decoding, so the work is done only once as long as the cache has the
    // key.
    if (Texture* const known = cache->find(key)) return known;
    const Data packed = base64Decode(text);
    const Data data = inflate(packed.view());
    RefPtr<Image> image = createObject<Image>(data.bytes(), data.size());
    return image ? cache->add(image, key) : nullptr;
}

// Tries the sources in order and returns false only for picture data that cannot be unpacked. The
// folder is put before the name for sprite frames as well as for files.
bool readPicture(ParticleEmitter& emitter, const ValueMap& settings, const std::string& folder,
                 const std::string& path) {
    const std::string name = placePicture(valueAt(settings, "textureFileName").asString(), folder);
    if (!name.empty()) {
        if (const SpriteFrame* frame = SpriteFrameCache::getInstance()->find(name)) {
            emitter.setDisplayFrame(frame);
            return true;
        }
        if (Texture* const texture = loadPicture(name)) {
            emitter.setTexture(texture);
            return true;
        }
    }
    const std::string data = valueAt(settings, "textureImageData").asString();
    // A list without a usable picture is accepted. The emitter keeps the texture it has, or can
    // take one from a batch node later.
    if (data.empty()) return true;
    // The key must differ between pictures. Settings from a dictionary have no path, so a hash of
    // the data stands in for it.
    Texture* const texture = unpackPicture(data, (path.empty() ? md5Hex(data) : path) + name);
    if (!texture) logOnce("Damaged picture in particle file " + path);
    // After a failure this passes null, which changes nothing, and the null pointer below becomes
    // false.
    emitter.setTexture(texture);
    return texture;
}

}  // namespace

bool readParticleSettings(ParticleEmitter& emitter, const ValueMap& settings, const std::string& folder,
                          const std::string& path) {
    const auto number = [&settings](const std::string& key) { return valueAt(settings, key).asFloat(); };
    const auto varied = [&number](const char* key, const char* variance) {
        return Varied{number(key), number(variance)};
    };
    // Builds four keys from one prefix: "startColor" reads "startColorRed", "startColorGreen",
    // "startColorBlue" and "startColorAlpha".
    const auto color = [&number](const std::string& key) {
        return ColorF{number(key + "Red"), number(key + "Green"), number(key + "Blue"),
                      number(key + "Alpha")};
    };

    // Has to come first: it resets the mode and the blend function, which are read below, and sets
    // the total that the emission rate is derived from.
    if (!emitter.initWithTotalParticles(valueAt(settings, "maxParticles").asInt())) return false;

    // Files with a "configName" come from a tool that writes some whole numbers as fractions. These are read
    // as whole numbers.
    const bool named = !valueAt(settings, "configName").asString().empty();
    const auto wholeIfNamed = [&](const char* key) {
        return named ? static_cast<float>(valueAt(settings, key).asInt()) : number(key);
    };

    emitter.angle = varied("angle", "angleVariance");
    emitter.duration = number("duration");
    // If the emitter has no texture yet, this function is stored as given and fitted to the
    // picture's alpha when `readPicture` sets one.
    emitter.setBlendFunc({static_cast<uint32_t>(valueAt(settings, "blendFuncSource").asInt()),
                          static_cast<uint32_t>(valueAt(settings, "blendFuncDestination").asInt())});
    emitter.startColor = color("startColor");
    emitter.startColorVar = color("startColorVariance");
    emitter.endColor = color("finishColor");
    emitter.endColorVar = color("finishColorVariance");
    emitter.startSize = varied("startParticleSize", "startParticleSizeVariance");
    emitter.endSize = varied("finishParticleSize", "finishParticleSizeVariance");
    // The source position moves the node itself; the member `sourcePosition` is not touched.
    emitter.setPosition(number("sourcePositionx"), number("sourcePositiony"));
    emitter.posVar = {number("sourcePositionVariancex"), number("sourcePositionVariancey")};
    emitter.startSpin = varied("rotationStart", "rotationStartVariance");
    emitter.endSpin = varied("rotationEnd", "rotationEndVariance");

    const int mode = valueAt(settings, "emitterType").asInt();
    // The enum is based on int, so it can hold an unknown number, too. Such a number matches
    // neither mode and ends in the last branch, after the common settings have already been
    // changed.
    emitter.emitterMode = static_cast<ParticleEmitter::Mode>(mode);
    if (emitter.emitterMode == ParticleEmitter::Mode::Gravity) {
        emitter.setGravity({number("gravityx"), number("gravityy")});
        emitter.setSpeed(number("speed"));
        emitter.setSpeedVar(number("speedVariance"));
        emitter.setRadialAccel(number("radialAcceleration"));
        emitter.setRadialAccelVar(number("radialAccelVariance"));
        emitter.setTangentialAccel(number("tangentialAcceleration"));
        emitter.setTangentialAccelVar(number("tangentialAccelVariance"));
        emitter.setRotationIsDir(valueAt(settings, "rotationIsDir").asBool());
    } else if (emitter.emitterMode == ParticleEmitter::Mode::Radius) {
        // Particles start at `maxRadius` and end at `minRadius`, so they move inwards when the
        // first is larger.
        emitter.setStartRadius(wholeIfNamed("maxRadius"));
        emitter.setStartRadiusVar(number("maxRadiusVariance"));
        emitter.setEndRadius(wholeIfNamed("minRadius"));
        emitter.setEndRadiusVar(number("minRadiusVariance"));
        emitter.setRotatePerSecond(wholeIfNamed("rotatePerSecond"));
        emitter.setRotatePerSecondVar(number("rotatePerSecondVariance"));
    } else {
        logOnce("Unknown kind of emitter in particle file " + path);
        return false;
    }

    emitter.life = varied("particleLifespan", "particleLifespanVariance");
    // Uses the emitter's own total, which may have been limited, instead of the number in the
    // list. A total of 100 and a life of 2 seconds give 50 particles per second.
    emitter.emissionRate = static_cast<float>(emitter.getTotalParticles()) / emitter.life.value;
    if (emitter.getBatchNode()) return true;  // the batch node already has the picture
    const Value& flip = valueAt(settings, "yCoordFlipped");
    // A missing key means 1, which leaves the movements as they are.
    emitter.yFlip = flip.isNull() ? 1 : flip.asInt();
    return readPicture(emitter, settings, folder, path);
}

}  // namespace engine
