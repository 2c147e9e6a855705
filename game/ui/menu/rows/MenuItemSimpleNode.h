/*
 * Gives a menu row one set of tagged parts and a typed way to reach each kind of them. A setter or
 * getter names a Tag, and the child with that tag is looked up in the inherited itemFrame, so the
 * frame has to be in place before the inline getters are used. Text set through the one-line
 * setters goes by way of showTextAt, while the getters hand out plain pointers and leave the rest
 * to the caller. Only the balloon and the isReplace flag are kept as fields here; other state
 * lives in the parts themselves or in the base class.
 */
#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/menu/rows/MenuItemNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/quests/QuestOpenUtil.h"

namespace korvan {

// The text row of most menus. Its layout holds every part that any menu needs, and all but the base and the arrow
// start hidden: a plain entry sets a message, one with an icon sets the icon and its title, a quest much more.
class MenuItemSimpleNode : public MenuItemNode {
public:
    using Section = std::shared_ptr<SectionMaster>;

    static constexpr char EVENT_POINT_ON[] = "common/image/common_0061_38_tassei_on.png";
    static constexpr char EVENT_POINT_OFF[] = "common/image/common_0061_38_tassei_off.png";

    static engine::Ref<MenuItemSimpleNode> create(const AssetToken& token)
    {
        return engine::create<MenuItemSimpleNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Each of these also shows its part.
    void setMessage(const std::string& text) { showTextAt(MESSAGE, text); }
    void setStaminaString(const std::string& text) { showTextAt(STAMINA, text); }
    void setBattleCountString(const std::string& text) { showTextAt(BATTLE_COUNT, text); }
    void setCampaignMessage(const std::string& text) override;
    using MenuItemNode::setScheduleString;
    // The using declaration above keeps the base's other overloads callable on this type. Without
    // it, this override would hide them all by name.
    void setScheduleString(const std::string& text) override;
    void setDeckRuleString(const std::string& text);
    void setQuestLimitString(const std::string& text) { showTextAt(QUEST_LIMIT, text); }
    void setIconTitleLabel(const std::string& text) { showTextAt(ICON_TITLE, text); }
    // An asset name. A picture of 80x80 fills the frame.
    void setIconSprite(const std::string& path);
    void setStaminaAndBattleColor(engine::Color color);

    // A mark and the quest limit take turns in one place.
    void setNewSpriteAction();
    void setClearSpriteAction();
    void setCompleteSpriteAction();
    void setQuestLimitAction();
    void setUnitNovelNewSpriteVisible(bool visible);

    // Mind the order of the arguments. A total of 0 changes nothing.
    void showEventPointIcon(int achieved, int total);
    // The total comes first here, unlike in showEventPointIcon: one achieved of three is
    // setMissionLabel(3, 1) but showEventPointIcon(1, 3). Both are ints, so a swap still compiles.
    void setMissionLabel(int total, int achieved);

    void setSingleAndMultiQuestSprite(QuestMaster::PlayType type);
    void setDeathParty();

    // Quests that a key opens, and sections that ask for memories. `isKiokuRequired` also shows the memory lock.
    void displayQuestOpenQuestItem(const Section& section);
    void displayQuestOpenQuestItem(QuestOpenStatus status);
    void updateKiokuStatus(const Section& section);
    bool isKiokuRequired(const Section& section);

    // Shows the node in place of the base, which then no longer gives way to the finger.
    void replaceContents(engine::Ref<Node> node);
    bool getIsReplace() const { return isReplace; }
    // Changes the flag alone; the contents on show stay as they are.
    void setIsReplace(bool replaced) { isReplace = replaced; }

    void lock() override;
    void unlock() override;

    // The bases are separate buttons under their own tags, so a handler or state given to one of
    // them doesn't carry over to the others.
    Button* getBaseButton() const { return part<Button>(BASE); }
    Button* getDisableBaseButton() const { return part<Button>(DISABLED_BASE); }
    Button* getDeathPartyBaseButton() const { return part<Button>(DEATH_PARTY_BASE); }
    Node* getSaleIcon() const { return part(SALE); }
    Node* getControllerSprite() const { return part(CONTROLLER); }
    Node* getArrowSprite() const { return part(ARROW); }
    Node* getCampaignMessageWindow() const { return part(CAMPAIGN_WINDOW); }
    // Text written straight to a label from these getters bypasses showTextAt, which the setters
    // use to show the part as well.
    Label* getBattleCountLabel() const { return part<Label>(BATTLE_COUNT); }
    Label* getDeckRuleLabel() const { return part<Label>(DECK_RULE); }
    Label* getQuestLimitLabel() const { return part<Label>(QUEST_LIMIT); }
    Label* getIconTitleLabel() const { return part<Label>(ICON_TITLE); }

    // The first mark comes as a Sprite, so callers can use what a Sprite adds to a Node; the other
    // marks come as plain nodes.
    engine::Sprite* getMissionOnSprite1() const { return part<engine::Sprite>(MISSION_ON_1); }
    Node* getMissionOnSprite2() const { return part(MISSION_ON_2); }
    Node* getMissionOnSprite3() const { return part(MISSION_ON_3); }
    Node* getMissionOffSprite1() const { return part(MISSION_OFF_1); }
    Node* getMissionOffSprite2() const { return part(MISSION_OFF_2); }
    Node* getMissionOffSprite3() const { return part(MISSION_OFF_3); }
    Label* getMissionOnLabel() const { return part<Label>(MISSION_ON_COUNT); }
    Label* getMissionOffLabel() const { return part<Label>(MISSION_OFF_COUNT); }

    Node* getUnitNovelNewSprite() const { return part(UNIT_NOVEL_NEW); }
    // The same node as getUnitNovelNewSprite returns: hiding it through one getter hides it for
    // users of the other.
    Node* getUnitStoryNewSprite() const { return part(UNIT_NOVEL_NEW); }
    Node* getUnitStoryThumbnailSprite() const { return part(ICON_FRAME); }
    Label* getUnitStoryTitleLabel() const { return getIconTitleLabel(); }

    // Lends the pointer; the Ref in this row keeps its own hold on the balloon.
    Node* getQuestOpenKeyOpenBalLoonNode() const { return balloon; }
    Label* getQuestOpenKeyOpenBalloonCountLabel() const;
    Label* getQuestOpenKeyCanNotOpenLabel() const { return part<Label>(CANNOT_OPEN_LABEL); }
    Node* getQuestOpenKeyCanNotOpenSprite() const { return part(CANNOT_OPEN_SPRITE); }
    Button* getQuestOpenKeyCanNotOpenButton() const { return part<Button>(CANNOT_OPEN_BASE); }
    Label* getQuestOpenKeyCanOpenLabel() const { return part<Label>(CAN_OPEN_LABEL); }
    Node* getQuestOpenKeyCanOpenSprite() const { return part(CAN_OPEN_SPRITE); }
    Button* getQuestOpenKeyCanOpenButton() const { return part<Button>(CAN_OPEN_BASE); }

private:
    // These numbers are the child tags that part looks for in itemFrame, so they must agree with
    // the tags the frame's children carry. A number can't be changed here alone.
    enum Tag {
        SCHEDULE = 1,
        CAMPAIGN = 3,
        MESSAGE = 5,
        SALE = 7,
        BASE = 8,
        ARROW = 10,
        // The next five count on from 12, so the ON marks are 12 to 14 and the OFF marks 15 to 17.
        // A name put in between would shift those after it away from their nodes.
        MISSION_ON_1 = 12,
        MISSION_ON_2,
        MISSION_ON_3,
        MISSION_OFF_1,
        MISSION_OFF_2,
        MISSION_OFF_3,
        BATTLE_COUNT = 20,
        CONTROLLER = 21,
        STAMINA = 22,
        DISABLED_BASE = 26,
        DECK_RULE = 27,
        DEATH_PARTY_BASE = 29,
        QUEST_LIMIT = 30,
        BALLOON_PLACE = 33,
        CANNOT_OPEN_LABEL = 34,
        CANNOT_OPEN_SPRITE = 36,
        CANNOT_OPEN_BASE = 37,
        CAN_OPEN_LABEL = 38,
        CAN_OPEN_SPRITE = 40,
        CAN_OPEN_BASE = 41,
        UNIT_NOVEL_NEW = 51,
        ICON_FRAME = 52,
        ICON_TITLE = 54,
        MULTI_ONLY = 56,
        MULTI_AND_SINGLE = 57,
        CAMPAIGN_WINDOW = 59,
        MEMORY_COUNT = 62,
        MISSION_ON_COUNT = 65,
        MISSION_OFF_COUNT = 66,
    };

    // T is the type the caller gets back: part(SALE) gives a Node, part<Label>(STAMINA) a Label.
    // The tag says nothing about the type, so the two must be matched by hand.
    template <class T = Node>
    T* part(Tag tag) const
    {
        return itemFrame->child<T>(tag);
    }

    void hideOptionalParts();
    void setUpBalloon();
    void setUpBases();
    void onButtonEventHandler(engine::Control& base, engine::ControlEvent event);
    void showTextAt(Tag tag, const std::string& text);
    void showMissionCount(int achieved, int total);
    void fitCampaign();
    void fitDeckRule();
    // The array behind a braced list of neighbours lasts only for the call, so the list must not
    // be stored for later.
    void fitIntoLine(Tag text, std::initializer_list<Tag> neighbours);
    // Names this class itself, not the object's actual type, so a subclass that doesn't override
    // it still answers MenuItemSimpleNode.
    const std::type_info& getRestingType() const override { return typeid(MenuItemSimpleNode); }

    // Held directly, unlike the parts that are found by tag.
    engine::Ref<LayoutLoaderNode> balloon;
    bool isReplace = false;
};

}
