/*
 * Loads content that has already been built, not sources, so the builder must have filled the
 * built content folder before these tests run. One test puts a background, every font, a particle
 * effect and an animation on a stage and expects the engine to log nothing. The other measures the
 * background pictures on disk.
 */
#include "content/builder/drawing/Raster.h"
#include "desktop/Folders.h"
#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/particles/ParticleSystem.h"
#include "engine/text/Label.h"
#include "engine/timeline/QAVNode.h"
#include "game/base/Resources.h"
#include "tests/support/LogCapture.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace engine;
using korvan::Resources;

namespace {

template <class Kind>
std::string built(Kind value)
{
    // Works for each resource enum that getPath accepts, so the tests name their files the way the
    // game does.
    return desktop::builtContentFolder() / "files" / Resources::getPath(value);
}

}

TEST(SampleContent, TheEngineReadsWhatTheBuilderWrites)
{
    support::Stage stage;
    // Has to exist before the first file is loaded, since the last check relies on it having seen
    // every complaint.
    const support::LogCapture log;

    SpriteFrameCache::getInstance().addSheet(built(Resources::Background::Bg0260));
    const auto sky = Sprite::createWithFrameName("0260.jpg");
    ASSERT_TRUE(sky);
    stage.add(sky)->setPosition(visibleSize().center());

    Point place{ 30, 600 };
    for (const auto font : Resources::getFontTypeAll()) {
        // The order of the enum matters here: fonts up to MapStroke are tried with Latin and
        // Chinese text, those after it only with digits and a comma.
        const bool hasLetters = font <= Resources::Font::MapStroke;
        const auto label = Label::createWithBitmapFont(hasLetters ? "Quest 12 分钟前" : "1,250", built(font));
        ASSERT_TRUE(label) << built(font);
        label->setAnchorPoint({ 0, 0.5 });
        stage.add(label)->setPosition(place);
        // Goes down in steps of 64 from 600. At 152 it steps once more to 88, which is no longer
        // above 120, so the tenth label starts a new column 330 to the right.
        place = place.y > 120 ? place - Point(0, 64) : Point(place.x + 330, 600);
    }

    const auto sparks = ParticleSystem::create(built(Resources::Particle::HomeParticle01));
    const auto circle = QAVNode::create(built(Resources::QAV::MagicCircle));
    ASSERT_TRUE(sparks && circle);
    stage.add(sparks)->setPosition(visibleSize().center());
    stage.add(circle)->setPosition({ 870, 340 });
    // Each inner movie is held at a label, so the saved picture doesn't depend on how far they
    // would have played.
    circle->findMovie("scene")->GotoAndStop("vertical");
    circle->findMovie("magicCircle")->GotoAndStop("light");

    // The particles need some time before there are any to count.
    stage.wait(3);
    stage.savePicture("sample-content");
    EXPECT_GT(sparks->getParticleCount(), 0);
    EXPECT_EQ(log.lines(), std::vector<std::string>());
}

TEST(SampleContent, BackgroundsReachBothEdgesOfTheWidestDisplay)
{
    // Looks at this folder only, not at folders inside it. A picture that is too narrow doesn't
    // end the loop, so one run lists them all.
    for (const auto& entry : std::filesystem::directory_iterator(desktop::builtContentFolder() / "files/common/bg")) {
        if (entry.path().extension() == ".jpg")
            EXPECT_GE(content::measurePicture(entry.path()).width, support::WIDE_DISPLAY.width) << entry.path();
    }
}
