#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class BadgeNode;

// What every row of a menu has: marks, a schedule text, a campaign text, a count badge and a lock.
// All of them start hidden. A row doesn't answer taps itself; the list that holds it does.
class MenuItemNode : public engine::Node {
public:
    using Label = engine::Label;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // An empty text hides it.
    virtual void setCampaignMessage(const std::string& text);
    virtual void setScheduleString(const std::string& text);
    // The time left of the first schedule that is open.
    void setScheduleString(const std::vector<std::string>& scheduleIds);
    // Asks for the time left again, once a second. True when it has run out.
    bool updateTimeLeft();
    void setBadgeCount(int count);

    // The id of what the row tells of, by which a menu finds it again among new rows. "" where none come or go.
    const std::string& getSubject() const { return subject; }
    void setSubject(std::string id) { subject = std::move(id); }

    // A tap on a locked row selects nothing, and shows the message if there is one.
    virtual void lock() { locked = true; }
    virtual void unlock() { locked = false; }
    bool isLocked() const { return locked; }
    const std::string& getLockedMessage() const { return lockedMessage; }
    void setLockedMessage(std::string message) { lockedMessage = std::move(message); }
    void showLockedMessage();

    // Null where a kind of row has no such mark.
    Node* getNewSprite() const { return newSprite; }
    Node* getClearSprite() const { return clearSprite; }
    Node* getClearByLoseSprite() const { return clearByLoseSprite; }
    Node* getCompleteSprite() const { return completeSprite; }
    Label* getScheduleLabel() const { return scheduleLabel; }

protected:
    // Where a layout has the parts that rows share.
    struct SharedTags {
        int schedule;
        int campaign;
        int badgeHolder;
        int newMark;
        int clearMark = NO_TAG;
        int clearByLoseMark = NO_TAG;
        int completeMark = NO_TAG;
    };

    // Makes the layout the row's frame, and gives the row its size.
    void loadFrame(Resources::Layout layout, const SharedTags& tags);
    // Shows what `describe` says now, and whenever the menu asks again.
    void showTimeLeft(std::function<std::string()> describe);
    // The local file of an asset; "" when it isn't there.
    std::string resolve(const std::string& path) const;

    AssetToken token;
    engine::Ref<LayoutLoaderNode> itemFrame;

private:
    Node* takeMark(int tag);

    Node* newSprite = nullptr;
    Node* clearSprite = nullptr;
    Node* clearByLoseSprite = nullptr;
    Node* completeSprite = nullptr;
    Label* scheduleLabel = nullptr;
    std::function<std::string()> describeTimeLeft;
    int looksAtEnd = 0;
    Label* campaignMessageLabel = nullptr;
    Node* badgeHolder = nullptr;
    BadgeNode* badge = nullptr;
    std::string subject;
    std::string lockedMessage;
    bool locked = false;
};

}
