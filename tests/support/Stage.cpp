/*
 * Sets up the engine for tests with an offscreen surface, a given frame size and rasterizing
 * switched off. Frames go through runFrame, which tells the followers before the director, so
 * other clocks have moved on by the time the scene does. Films and walks get the stage itself and
 * drive it as their pilot.
 */
#include "tests/support/Stage.h"

#include "desktop/Folders.h"
#include "desktop/GlSurface.h"
#include "desktop/pilot/Walk.h"
#include "desktop/pilot/film.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/gl/LateContext.h"
#include "engine/text/FontCache.h"
#include "game/ui/ScreenResolution.h"

namespace support {

using namespace engine;

namespace {
std::filesystem::path pictureFolder()
{
    return desktop::buildFolder() / "pictures";
}
}

Stage::Stage(Size display)
{
    gl::openContextLater([this, display] {
        surface = desktop::GlSurface::openOffscreen(display);
        if (!surface)
            throw std::runtime_error("The stage got no OpenGL ES context");
    });
    View::getInstance().setFrameSize(display);
    korvan::ScreenResolution::setupResolution();
    Renderer::getInstance().setRasterizing(false);
    FontCache::getInstance().setSystemFontPath(desktop::builtContentFolder() / "files/fonts/default.ttf");
    open(Scene::create());
}

Stage::~Stage()
{
    close();
    // The opener holds a pointer to this stage, so it is withdrawn before the stage is gone.
    gl::openContextLater(nullptr);
}

void Stage::close()
{
    // Has to bear a second call, since a Screen closes before its base class does. The last frame
    // goes straight to the director, so the followers don't hear of it.
    Director::getInstance().end();
    Director::getInstance().startAnimation();
    Director::getInstance().runFrame(0);
}

void Stage::runFrame(float seconds)
{
    for (auto& follower : followers)
        follower(seconds);
    Director::getInstance().runFrame(seconds);
}

void Stage::savePicture(const std::string& name)
{
    EXPECT_TRUE(savePictureIn(pictureFolder(), name));
}

void Stage::film(const std::string& name, float seconds)
{
    std::filesystem::create_directories(pictureFolder());
    EXPECT_TRUE(desktop::film(*this, seconds).savePng(pictureFolder() / (name + ".png")));
}

std::filesystem::path Stage::walkFile(const std::string& name)
{
    return desktop::projectFolder() / "tests/walks" / (name + ".walk");
}

testing::AssertionResult Stage::walk(const std::string& name)
{
    auto failure = desktop::playWalk(walkFile(name), *this, pictureFolder());
    if (!failure)
        return testing::AssertionSuccess();
    // Shows the screen as the failure left it: a walk "shop" leaves "shop-failed".
    savePicture(name + "-failed");
    return testing::AssertionFailure() << *failure;
}

}
