// What a page can ask of the game, by a link to korvan-native://command?key=value.
#include "game/Openers.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/app/web/YouTubeViewLayer.h"
#include "game/base/Deployment.h"
#include "game/base/callIfSet.h"
#include "game/master/MasterData.h"
#include "game/master/campaigns/EnhanceCampaign.h"
#include "game/master/gacha/Gacha2.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/master/profiles/UnitVoiceMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/platform/links/UrlScheme.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/ui/dialogs/offerOutsideLink.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr std::string_view SCHEME = "korvan-native://";

// A share of the full volume, which is 1.
constexpr float MUSIC_UNDER_VOICE = 0.2f;
constexpr float LOWERING_SECONDS = 0.1f;
constexpr float RAISING_SECONDS = 0.5f;

bool isGachaOpen(const std::string& gachaId)
{
    // An id that the master data doesn't know counts as closed.
    const auto gacha = Gacha2::get(gachaId);
    return gacha && Schedule::canPlay(gacha->getScheduleIds());
}

template <class Master>
bool isOnSchedule(const char* type, const std::string& id)
{
    // The type picks the table and Master reads the row, so the two must belong together. An
    // unknown id ends here, before a Master is made from the row.
    const auto row = findMasterRow(type, id);
    return row && Schedule::canPlay(Master(row).getScheduleIds());
}

// The host's view would stay in front of the home that `open` leads to.
void takeHomeRoad(WebViewLayer& page, const std::function<void(std::string)>& open, const std::string& id)
{
    page.close();
    open(id);
}

void offerCommunityPage(const AssetToken& token, const std::string& appAddress, const std::string& webPath)
{
    offerOutsideLink(token, Outside::App, [=] {
        if (!UrlScheme::getInstance()->open(appAddress))
            UrlScheme::getInstance()->open("https://" + Deployment::current().communityHost + "/" + webPath);
    });
}

void playVideo(const AssetToken& token, const std::string& videoId, std::function<void()> onEnd)
{
    auto video = YouTubeViewLayer::create(token);
    video->setId(videoId);
    video->setOnDismissCallback(std::move(onEnd));
    video->show();
}

void showMaintenancePage(const std::string& url)
{
    auto page = WebViewLayer::create(nullptr);
    page->setUrl(url);
    // Closing the page leads to the title.
    page->setOnDismissedCallback([] { openers::returnToTitle(); });
    page->show();
}

void playStory(const std::string& novelId, const std::function<void()>& onEnd)
{
    const auto option = MusicOptionMaster::get(UserSettings::getMusicOptionMasterId());
    const auto homeMusic = MusicMaster::get(option ? option->getMusicMasterId() : "");
    // The home music is fetched along with the story, so that the same token can start it when the
    // story ends. By then it plays again before onEnd is called.
    AssetNames files;
    openers::addNovelAssets(files, novelId);
    homeMusic->getRequiredAssets(files);

    openScreen(files, [=](const AssetToken& token) {
        openers::playNovel(token, novelId, [=] {
            BgmEngine::getInstance()->play(token, homeMusic);
            callIfSet(onEnd);
        });
    });
}

}

void WebViewLayer::runCommand(std::string_view address)
{
    struct Command {
        std::string_view start;
        void (WebViewLayer::*run)(const std::string& value);
    };
    // No start is the beginning of another, since each runs up to its equals sign; so the order of
    // the rows doesn't matter.
    static constexpr Command COMMANDS[] = {
        { "gacha?gacha_id=", &WebViewLayer::openGacha },
        { "gacha_provision_percentage?gacha_id=", &WebViewLayer::openGachaProvisionPercentage },
        { "gacha_voice?unit_master_id=", &WebViewLayer::openGachaVoice },
        { "enhance?enhance_campaign_id=", &WebViewLayer::openEnhance },
        { "special_quest?section_id=", &WebViewLayer::openSpecialQuest },
        { "ranking?ranking_id=", &WebViewLayer::openRankingResult },
        { "lobi?group=", &WebViewLayer::openLobiGroup },
        { "lobi?category=", &WebViewLayer::openLobiCategory },
        { "novel?novel_id=", &WebViewLayer::openNovel },
        { "youtube?video_id=", &WebViewLayer::openYouTube },
        { "youtube?maintenance_video_id=", &WebViewLayer::openYouTubeUnderMaintenance },
    };

    // A page that is already going away takes no more commands, which could replace the follow-up
    // it is leaving for.
    if (isDismissing || !address.starts_with(SCHEME))
        return;
    address.remove_prefix(SCHEME.size());
    for (const Command& command : COMMANDS) {
        if (!address.starts_with(command.start))
            continue;
        const std::string_view rest = address.substr(command.start.size());
        // The value ends before the next equals sign, or with the address if there is none: "7=8"
        // gives "7". An empty value runs nothing.
        if (const std::string value(rest.substr(0, rest.find('='))); !value.empty())
            (this->*command.run)(value);
        return;
    }
}

// For a gacha that isn't open, nothing happens and the page stays.
void WebViewLayer::openGacha(const std::string& gachaId)
{
    if (isGachaOpen(gachaId))
        takeHomeRoad(*this, openers::openGachaFromHome, gachaId);
}

void WebViewLayer::openGachaProvisionPercentage(const std::string& gachaId)
{
    if (isGachaOpen(gachaId))
        takeHomeRoad(*this, openers::openGachaRatesFromHome, gachaId);
}

// Plays one voice at a time over lowered music. While voiceUnderWay can still be locked, further
// requests are dropped.
void WebViewLayer::openGachaVoice(const std::string& unitVoiceId)
{
    const auto voices = UnitVoiceMaster::get(unitVoiceId);
    if (!voices || !voiceUnderWay.expired())
        return;
    UnitVoiceEngine::getInstance()->sayRandomly(token, voices->getGachaAcquirements());
    // Without a voice, nothing would ever raise the music again.
    SoundCore* sounds = SoundCore::getInstance();
    if (sounds->isEmpty(SoundCore::UNIT_VOICE))
        return;

    // Its value is never read; only its lifetime counts. The completion callback owns it and the
    // page just watches it.
    const auto voice = std::make_shared<bool>();
    voiceUnderWay = voice;
    BgmEngine::getInstance()->changeVolume(MUSIC_UNDER_VOICE, LOWERING_SECONDS);
    // Captures nothing of the page, so the music rises again even if the page is closed while the
    // voice speaks. If another voice sound is still there, it waits for the next removal.
    sounds->setRemoveCompletionCallback(SoundCore::UNIT_VOICE, [sounds, voice] {
        if (!sounds->isEmpty(SoundCore::UNIT_VOICE))
            return;
        // Giving up the callback also lets go of `voice`, which allows the next request. As this
        // may destroy the lambda itself, nothing captured is used after it.
        sounds->setRemoveCompletionCallback(SoundCore::UNIT_VOICE, nullptr);
        BgmEngine::getInstance()->changeVolume(1, RAISING_SECONDS);
    });
}

void WebViewLayer::openEnhance(const std::string& campaignId)
{
    // Both the row and its schedule are checked before the page closes, so a link to a campaign
    // that is over leaves the player on the page.
    if (isOnSchedule<EnhanceCampaign>(MasterTypes::TYPE_ENHANCE_CAMPAIGN, campaignId))
        takeHomeRoad(*this, openers::openEnhanceFromHome, campaignId);
}

void WebViewLayer::openSpecialQuest(const std::string& sectionId)
{
    if (isOnSchedule<SectionMaster>(MasterTypes::TYPE_SECTION, sectionId))
        takeHomeRoad(*this, openers::openSpecialQuestFromHome, sectionId);
}

void WebViewLayer::openRankingResult(const std::string& rankingId)
{
    // A ranking only has to exist; its schedule isn't asked, unlike with campaigns and sections.
    if (findMasterRow(MasterTypes::TYPE_RANKING, rankingId))
        leaveFor([rankingId] { openers::openRanking(rankingId); });
}

void WebViewLayer::openLobiGroup(const std::string& groupId)
{
    // Copies the token and the earlier callback, because this runs after the page is dismissed and
    // leaveFor puts it in that callback's place.
    leaveFor([groupId, token = token, onDismissed = getOnDismissedCallback()] {
        offerCommunityPage(token, "lobi://group/" + groupId, "group/" + groupId);
        callIfSet(onDismissed);
    });
}

void WebViewLayer::openLobiCategory(const std::string& category)
{
    leaveFor([category, token = token] {
        offerCommunityPage(token, "lobi://public_groups_tree/?category=" + category, "category/" + category);
    });
}

void WebViewLayer::openNovel(const std::string& novelId)
{
    // The earlier callback goes along to playStory, so whoever opened the page hears of its end
    // only after the story.
    if (MasterData::getInstance()->getNovel(novelId))
        leaveFor([novelId, onDismissed = getOnDismissedCallback()] { playStory(novelId, onDismissed); });
}

void WebViewLayer::openYouTube(const std::string& videoId)
{
    leaveFor([videoId, token = token, onDismissed = getOnDismissedCallback()] {
        // Nothing waits for the video's end: the earlier callback is called as soon as the video
        // has been shown.
        playVideo(token, videoId, nullptr);
        callIfSet(onDismissed);
    });
}

void WebViewLayer::openYouTubeUnderMaintenance(const std::string& videoId)
{
    // The address is copied, since the page is gone by then. After the video, a new page opens
    // with it, and closing that one leads to the title.
    leaveFor([videoId, url = url] { playVideo(nullptr, videoId, [url] { showMaintenancePage(url); }); });
}

// Leaves the page and runs `followUp` once it is dismissed. The follow-up replaces the earlier
// callback, so a command that still wants that one called must capture it first. It is set before
// leaving, so that the dismissal finds it.
void WebViewLayer::leaveFor(Callback followUp)
{
    setOnDismissedCallback(std::move(followUp));
    leave();
}

}
