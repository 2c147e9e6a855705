#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace engine {
class Label;
class QAVNode;
class Sprite;
}

namespace korvan {

class LoginBonus2;
class LoginBonusCampaign2Master;
class LoginBonusReward2Master;
class QAVBindSprite;

// Presents a login bonus that the server has already granted: a strip of yesterday's, today's and the coming rewards.
// A tap closes it and marks the bonus as seen. Add it to a scene, set type and callback, and show it.
class HomeLoginBonus2Layer : public engine::Layer {
public:
    enum LoginBonusType { NONE, LOGIN_BONUS, MONTHLY_TICKET };
    using Callback = std::function<void()>;

    static engine::Ref<HomeLoginBonus2Layer> create(const AssetToken& token)
    {
        return engine::create<HomeLoginBonus2Layer>(token);
    }
    bool init(const AssetToken& token);

    // Includes the pictures of the bonuses that wait now.
    static void getRequiredAssets(AssetNames& files);
    static void getLoginBonusImages(AssetNames& files);
    static void getLoginBonusImages(AssetNames& files, const std::shared_ptr<LoginBonus2>& record);

    const Callback& getDissmissCallback() const { return dismissCallback; }
    void setDissmissCallback(Callback callback) { dismissCallback = std::move(callback); }
    LoginBonusType getType() const { return type; }
    void setType(LoginBonusType newType) { type = newType; }
    // Null for the monthly ticket, whose animation has its own.
    engine::Sprite* getTitle() const { return title; }

    // With nothing to show, it dismisses itself at once.
    void show();
    // Calls back and leaves the scene.
    void dismiss();

private:
    using Campaign = LoginBonusCampaign2Master;
    using Reward = LoginBonusReward2Master;
    using Rewards = std::vector<std::shared_ptr<Reward>>;

    static std::string generateText(const Campaign& campaign, const Reward& reward);
    Rewards getRewardList(const Campaign& campaign) const;

    bool prepareQav(const Campaign& campaign);
    QAVBindSprite* addFollower(const Reward& reward, const std::string& movie);
    void addShadow(const Reward& today);
    void addWhite(const Reward& today);
    void addItems(const Rewards& rewards);
    void addItem(const Reward& reward, int index);
    void addTitle(const Campaign& campaign);
    engine::Ref<engine::Label> makeLabel(const std::string& text, float scale, engine::Point anchor) const;
    void handleEvents();
    void slideTitleIn();
    void playScene(const char* label);
    void hideLabels();
    void leave();
    void finish();

    AssetToken token;
    Callback dismissCallback;
    LoginBonusType type = NONE;
    std::shared_ptr<LoginBonus2> record;
    engine::QAVNode* animation = nullptr;
    engine::Sprite* title = nullptr;
    engine::Label* caption = nullptr;
    bool touchEnabled = false;
};

}
