/*
 * Tries the places where a player types a code, is given one, or agrees to terms. Campaign dialogs
 * are opened for a campaign id, a text is written and sent, and the reply is compared with the
 * expected message. Other checks look at what lies behind the reply: the mail box, the number of
 * calls to the server, and the calls made to the device. What the server refuses is told apart
 * from what the dialog holds back without asking it.
 */
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/screens/other/AgreeDialog.h"
#include "game/screens/other/AgreeRenewDialog.h"
#include "game/screens/other/CustomerServiceDialog.h"
#include "game/screens/other/campaigns/OtherCampaignDialog.h"
#include "game/screens/other/campaigns/OtherCampaignPayingOutDialog.h"
#include "game/screens/other/campaigns/OtherInviteDialog.h"
#include "game/screens/other/campaigns/SerialCampaignMenuLayer.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/other/OtherScreen.h"

namespace {

using namespace korvan;
using namespace support;
using testing::ElementsAre;

class Codes : public OtherScreen {
protected:
    // Shows the dialog and hands it back, so a test can also ask it for things that aren't on the
    // screen, such as its code.
    template <class Dialog>
    engine::Ref<Dialog> open(const char* campaignId)
    {
        auto dialog = Dialog::create(token());
        dialog->setCampaign(SerialCampaignMaster::get(campaignId));
        dialog->show();
        settle();
        return dialog;
    }

    size_t countMail() { return look().rows("mail_box").size(); }
};

}

TEST_F(Codes, OfACampaignAreTakenOnceAndPaidByMail)
{
    const size_t before = countMail();
    allowInLog("exchange_serial_code");
    // The order matters: the second row takes the code with blanks around it, and the third finds
    // the same code used up although it is written in capitals. Blanks and case therefore make no
    // difference.
    const std::pair<const char*, const char*> TRIES[] = {
        { "lantern", "dialog_campaign_invalid" },
        { " lantern24\n", "dialog_campaign_success" }, // pasted
        { "LANTERN24", "dialog_campaign_already_gained" },
        { "DUSKPOST", "dialog_campaign_success" },
    };
    for (auto [code, reply] : TRIES) {
        // Opened anew for each try, since the dialog closes after any of these replies.
        open<OtherCampaignDialog>("1");
        EXPECT_TRUE(shows("The Code on the Stamp"));
        write(code, "Send");
        EXPECT_TRUE(answer(reply)) << code;
        EXPECT_FALSE(findFront<OtherCampaignDialog>());
    }
    // Two of the four tries succeed, and each brings one mail.
    EXPECT_EQ(countMail(), before + 2);

    // "DUSKPOST" was used up above, so an answer about the code would be wrong in another way. The
    // maintenance has to be named instead.
    server.script("exchange_serial_code", fault::maintenance(), 1);
    open<OtherCampaignDialog>("1");
    write("DUSKPOST", "Send");
    EXPECT_TRUE(answer("api_under_maintenance_error")) << "which says nothing of the code";

    open<OtherCampaignDialog>("1");
    write("", "Send");
    EXPECT_TRUE(findFront<OtherCampaignDialog>()) << "nothing to send";
    // Four tries and the one under maintenance make five. The empty text added none.
    EXPECT_EQ(countCalls("exchange_serial_code"), 5u);
}

TEST_F(Codes, AreHandedOutForAnotherApp)
{
    const auto dialog = open<OtherCampaignPayingOutDialog>("3");
    const std::string code = dialog->getSerialCode();
    EXPECT_EQ(code.size(), 12u);
    EXPECT_TRUE(shows(code));
    savePicture("codes-handed-out");
    // 35 characters instead of 12, to see that the layout has room for them.
    dialog->setSerialCode("LAMPWICK-TWILIGHT-2027-ABCDEFGHIJKL"); // another service's may be as long
    savePicture("codes-handed-out-long");
    device.host.forgetCalls();
    // Makes the device report that the app is installed. The calls are forgotten first, so the
    // transcript below holds just what follows from the button.
    device.host.answer("KorvanActivity.getInstalledUrlScheme", "davozi://");
    choose(tableText("dialog_collaboration_app_open_button"));
    ASSERT_TRUE(answer("dialog_warning_external_app", "Yes"));
    EXPECT_THAT(device.host.transcript("KorvanActivity.openUrlWithResult"),
        ElementsAre("KorvanActivity.openUrlWithResult(davozi://codes/lamp)"));

    EXPECT_EQ(open<OtherCampaignPayingOutDialog>("3")->getSerialCode(), code) << "the same again";
    leave();
    // This campaign has a code as well, but its dialog keeps it off the screen, so it can only be
    // read from the object.
    const std::string hidden = open<OtherCampaignPayingOutDialog>("10")->getSerialCode();
    EXPECT_FALSE(shows(hidden));
    savePicture("codes-hidden");
    leave();

    allowInLog("paying_out_serial_code");
    server.script("paying_out_serial_code", fault::error(10490104));
    open<OtherCampaignPayingOutDialog>("3");
    EXPECT_FALSE(findFront<OtherCampaignPayingOutDialog>());
}

TEST_F(Codes, TellAnAppWhatTheCampaignSays)
{
    const auto join = OtherCampaignPayingOutDialog::joinParameters;
    EXPECT_EQ(join("collab", { "a", "b" }), "collab://a/b");
    EXPECT_EQ(join("collab://open/", { "a" }), "collab://open/a");
    EXPECT_EQ(join("collab://open", { "a" }), "collab://open/a");
    EXPECT_EQ(join("collab://open/", {}), "collab://open/");

    std::vector<std::string> ids;
    for (const auto& campaign : SerialCampaignMenuLayer::findCampaigns())
        ids.push_back(campaign->getID());
    // Falling as numbers. Sorted as text, "10" would stand between "2" and "1".
    EXPECT_THAT(ids, ElementsAre("10", "3", "2", "1"));
}

TEST_F(Codes, OfAFriendAreTakenOnce)
{
    const Rider host(server);
    OtherInviteDialog::create(token())->show();
    settle();
    choose(tableText("dialog_modal24.1"));
    savePicture("codes-invitation");
    // Nothing, the player's own code and one of the wrong form are refused by the dialog itself,
    // as the count of calls after the loop shows.
    for (const std::string& wrong : { std::string(), player.getInviteCode(), std::string("R-1") }) {
        write(wrong, "Send");
        EXPECT_TRUE(answer("dialog_invite_input_error")) << wrong;
    }
    EXPECT_EQ(countCalls("invite"), 0u);

    const Rider popular(server);
    // With ten guests noted, this rider's invitation is used up. The code is well formed, so this
    // refusal comes from the server.
    popular.act([](server::Call& call) { call.player.notes.set("guests", 10); });
    allowInLog("invite");
    write("R" + popular.id, "Send");
    EXPECT_TRUE(answer("dialog_collaboration_to_consumed"));

    // The blank at the end has to be dropped, as with the campaign codes.
    write("R" + host.id + " ", "Send");
    EXPECT_TRUE(answer("dialog_invite_input_success"));
    EXPECT_TRUE(player.isInvited());
    EXPECT_EQ(host.look().rows("mail_box").size(), 1u);

    OtherInviteDialog::create(token())->show();
    settle();
    EXPECT_FALSE(says("dialog_modal24.1"));
    device.host.forgetCalls();
    choose("Mail");
    EXPECT_EQ(device.host.transcript("KorvanActivity.sendMail").size(), 1u);
    // Calls the server directly as a new rider, past the dialog, to see that it refuses a bad code
    // on its own.
    EXPECT_EQ(Rider(server)
                  .call("invite", server::json::object({ { "invite_code", "R1" }, { "campaign_id", "1" } }))
                  .getErrorCode(),
        10490102);
}

TEST_F(Codes, OfCustomerServiceRepairTheDevice)
{
    // The trail isn't emptied between the rows, so the one that leads to the title has to stay
    // last. A number followed by other words is still taken. The ten-digit one would turn into the
    // shorter number if it were cut to 32 bits, and has to fail.
    const struct {
        const char* typed;
        const char* reply;
        const char* trail;
    } CASES[] = {
        { "", "common_cs_dialog_failure", "" },
        { "4303026684", "common_cs_dialog_failure", "" }, // 8059388 and 2^32
        { "2656448 please", "common_cs_dialog_success", "" },
        { "6672719", "common_cs_dialog_success", "title" },
    };
    for (const auto& each : CASES) {
        CustomerServiceDialog::create(token())->show();
        settle();
        write(each.typed, "Send");
        EXPECT_TRUE(answer(each.reply)) << each.typed;
        EXPECT_EQ(trail, each.trail) << each.typed;
        leave();
    }
}

TEST_F(Codes, AndTermsAreAcceptedByTheirButtonAlone)
{
    AgreeRenewDialog::ask([this](bool accepted) { note(accepted ? "renewed" : "refused"); });
    settle();
    savePicture("terms-renewed");
    // The back key must not count as an answer here: had it refused, "refused" would stand in the
    // trail before "renewed".
    back();
    choose("I agree");
    EXPECT_EQ(trail, "renewed");

    const auto answered = [this](bool accepted) { note(accepted ? "accepted" : "refused"); };
    AgreeDialog::ask(answered);
    settle();
    savePicture("terms-first");
    // Leaving the first agreement does count as a refusal, unlike the renewed one, and it can be
    // asked again afterwards.
    leave();
    AgreeDialog::ask(answered);
    settle();
    choose("I agree");
    EXPECT_EQ(trail, "renewed refused accepted");
    EXPECT_TRUE(UserSettings::getAgreedPrivacyPolicy());
}
