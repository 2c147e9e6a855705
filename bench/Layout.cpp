/*
 * Compares the layout loader with code that builds the same rows directly. Both sides make 20 rows
 * under one root, from the same token and with the same pictures, so that the difference is the
 * cost of reading the tree. The JSON above and the function by hand describe one row twice, so a
 * change to one belongs in the other.
 */
#include "bench/Comparison.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AutoAsset.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/RichLabel.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

namespace {

constexpr int ROWS = 20;

// Five nodes: a row of a list.
constexpr const char* ROW = R"({ "tag": 1, "position": { "x": 10, "y": 20 }, "childs": [
    { "class": "Scale9Sprite", "tag": 1, "image": "common_card.png", "opacity": 255, "size": { "width": 400, "height": 80 } },
    { "class": "Sprite", "tag": 2, "image": "common_new.png", "opacity": 255, "position": { "x": 10, "y": 20 } },
    { "class": "LabelBMFont", "tag": 3, "font": "UI", "font_size": 24, "text": "The harbour at dusk", "opacity": 255 },
    { "class": "ControlButton", "tag": 4, "image": { "normal": "common_button_primary.normal.png" }, "opacity": 255,
      "size": { "width": 120, "height": 60 } } ] })";

Ref<Node> rowByHand(const AssetToken& token)
{
    // Looked up for every row and not kept, so that the side by hand pays for finding its assets
    // as well. It spells out "common/image/", where the tree has bare file names and the loader is
    // told "common".
    auto pathOf = [&](std::string_view name) { return autoasset::AutoAsset::getInstance()->getAssetPath(token, name); };
    auto card = NineSliceSprite::create(pathOf("common/image/common_card.png"), { 20, 20, 24, 24 });
    card->setPreferredSize({ 400, 80 });
    auto mark = Sprite::create(pathOf("common/image/common_new.png"));
    mark->setPosition({ 10, 20 });
    auto label = RichLabel::create("The harbour at dusk", pathOf("fonts/UI.fnt"));
    // The tree's font size of 24 is given as a scale here, 24 / 38 or about 0.63.
    label->setScale(24.f / 38);
    auto button = Button::create(NineSliceSprite::create(pathOf("common/image/common_button_primary.normal.png")));
    button->setPreferredSize({ 120, 60 });

    auto row = Node::create();
    row->setPosition({ 10, 20 });
    // The arguments are the z order and the tag; with equal z orders the order of adding decides
    // what is drawn on top, as in the tree's "childs".
    row->addChild(card, 0, 1);
    row->addChild(mark, 0, 2);
    row->addChild(label, 0, 3);
    row->addChild(button, 0, 4);
    return row;
}

}

MEASUREMENT(LayoutBuilding)
{
    support::Screen screen;
    AssetToken token = screen.token();
    // Parsed once and outside the timing, so that only turning the tree into nodes is measured,
    // not reading text.
    JsonPtr tree = json::object({ { "childs", std::vector(ROWS, support::parseJson(ROW)) } });

    double ours =
        bench::fastestOf(500, [&] { LayoutLoader::getInstance()->convertToNode(token, tree.get(), "common", true); });
    double byHand = bench::fastestOf(500, [&] {
        auto root = Node::create();
        for (int row = 0; row < ROWS; ++row)
            root->addChild(rowByHand(token));
    });
    // 20 rows of a parent and four children make the 100 nodes; the loader may take up to twice as
    // long as the code by hand.
    bench::compare("A layout of 100 nodes from its cached tree", ours, "the same nodes by hand", byHand, 2);
}
