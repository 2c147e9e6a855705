/*
 * Takes the application through its life: `initialize` fills the openers and sets up storage,
 * headers and sound, `didFinishLaunching` starts assets, resolution and shaders and then opens the
 * splash scene, and the last two methods pause and resume the game. The order matters, since later
 * steps use what earlier ones set up. Downloads are tied in here as well: a file that arrives
 * drops the copy that a cache made of its predecessor.
 */
#include "game/app/AppDelegate.h"

#include "engine/audio/AudioEngine.h"
#include "engine/base/Log.h"
#include "engine/graphics/TextureCache.h"
#include "engine/graphics/drawings.h"
#include "engine/graphics/gl/Driver.h"
#include "engine/particles/ParticleDefinition.h"
#include "engine/text/FontCache.h"
#include "engine/timeline/TimelineCache.h"
#include "game/Openers.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetDelivery.h"
#include "game/assets/AutoAsset.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/platform/sound/SoundVolumeManager.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/shaders/Shaders.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/storage/LocalStorageAndroid.h"

#include <curl/curl.h>

#include <clocale>

namespace korvan {

using namespace engine;
using autoasset::AutoAsset;
using autoasset::FileType;

namespace {

// Each cache is keyed by the local path, while the file type comes from the asset's name. For an
// animation, `remove` also keeps a preload that is under way from storing what it read before the
// new file came.
void forgetCachedCopy(const std::string& name, const std::string& localPath)
{
    switch (AutoAsset::getInstance()->getFileType(name)) {
    case FileType::IMAGE: return TextureCache::getInstance().remove(localPath);
    case FileType::BITMAP_FONT: return FontCache::getInstance().remove(localPath);
    case FileType::PARTICLE: return ParticleDefinition::forget(localPath);
    case FileType::ANIMATION: return QAV::TimelineCache::getInstance().remove(localPath);
    default: return LayoutLoader::getInstance()->removeJsonCache(localPath); // a layout, or the insets of its pictures
    }
}

void startAssets()
{
    // A failure is only logged, and the start goes on.
    if (!AssetDelivery::start(AssetDelivery::chooseTextureEnvironment(gl::getExtensions())))
        logError("The package has no usable asset list");
    AutoAsset::getInstance()->setFileDownloadedCallback(forgetCachedCopy);
    FontCache::getInstance().setSystemFontPath(AutoAsset::getInstance()->getAssetPath(nullptr, "fonts/default.ttf"));
}

}

void AppDelegate::initialize()
{
    // Comes first because the code below, and the splash scene later, may go through the openers.
    openers::fillOpeners();
    LocalStorageAndroid::setupLocalStorage();
    HttpHeaderUtil::setUp();
    SoundVolumeManager::getInstance()->updateSoundStateWithPlayerCheck();
}

bool AppDelegate::didFinishLaunching()
{
    // Only the character type category changes. Numbers keep the "C" locale, so a decimal point
    // stays a point.
    std::setlocale(LC_CTYPE, "zh_CN.UTF-8");
    curl_global_init(CURL_GLOBAL_ALL);
    startAssets();
    HttpHeaderUtil::setSessionId();
    ScreenResolution::setupResolution();

    agenda.everyFrame("audio", AudioEngine::update);
    // Without shaders the launch fails here, before any scene is made.
    if (!registerShaders())
        return false;

    openers::openSplash();
    // The opener returns nothing, so the scene count has to tell whether a scene was really set.
    return Director::getInstance().getSceneCount() > 0;
}

void AppDelegate::didEnterBackground()
{
    HttpHeaderUtil::setSessionId();
    openers::saveChanges(); // the system may end the game here without a word
    // The Ref keeps the scene alive through the call, even if the scene is replaced meanwhile.
    if (Ref<SceneBase> scene = SceneBase::getRunning())
        scene->willResignActive();
    Director::getInstance().stopAnimation();
    drawings::keepAll();
    AudioEngine::suspend();
}

void AppDelegate::willEnterForeground()
{
    Director::getInstance().startAnimation();
    Time::getInstance()->notifyUpdate();
    AudioEngine::resume();
    SoundVolumeManager::getInstance()->updateSoundStateWithPlayerCheck();

    // No SceneBase may be running; the engine, clock and sound above are resumed all the same.
    Ref<SceneBase> scene = SceneBase::getRunning();
    if (!scene)
        return;
    if (scene->checksMaintenanceOnReturn())
        scene->checkMaintenanceWithUpdate({}, {}, {}, false);
    scene->didBecomeActive();
}

}
