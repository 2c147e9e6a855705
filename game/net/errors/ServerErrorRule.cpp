/*
 * Turns an error code of the game server into a rule: the key of its text and a set of bits that
 * steer the dialog and what comes after it. A rule starts in of(), which copies a table row or
 * makes up a fallback. staying() may then swap it for a milder one, getText() renders it, and
 * runSideEffects() deletes what the traits name. Nothing here changes after start-up, and the text
 * keys are views of string literals, so a rule can be copied and kept freely.
 */
#include "game/net/errors/ServerErrorRule.h"

#include "game/base/StringResource.h"
#include "game/net/GameServerError.h"
#include "game/net/identity/forgetPlayer.h"
#include "game/userdata/appdata/AppDataSnapshot.h"

namespace korvan {

namespace {

using enum ServerErrorRule::Trait;

// The bits add up to 2 + 4 + 8 = 14. The rule for unknown codes in of() uses the same set, so a
// change here also changes how they behave.
constexpr int FATAL = SHOWS_CODE | NOT_CANCELABLE | OK_TO_TITLE;

// A row without a third value has traits 0: its dialog shows no code, can be cancelled, and OK
// goes on to the next error. Several codes may share one text, but a code should stand here once,
// since the search stops at the first match. Traits combine with |; 10100201, for instance, gets
// 14 + 32 + 64 = 110.
constexpr ServerErrorRule RULES[] = {
    { 10100101, "api_under_maintenance_error", NOT_CANCELABLE },
    { 10100201, "api_authentication_failed_error", FATAL | DELETES_BATTLE_SNAPSHOT | FORGETS_USER_ID },
    { 10100203, "api_client_update_required_error_android", NOT_CANCELABLE },
    { 10100204, "api_broken_signature_chain_error", NOT_CANCELABLE | OK_TO_TITLE },
    { 10100205, "api_master_update_required_error", NOT_CANCELABLE },
    { 10100206, "api_asset_update_required_error", NOT_CANCELABLE },
    { 10100207, "api_unit_bag_is_full_error" },
    { 10100211, "api_unscheduled_error" },
    { 10100212, "api_price_has_changed_error" },
    { 10200102, "api_hard_currency_is_not_enough_error" },
    { 10200103, "api_soft_currency_is_not_enough_error" },
    { 10300113, "api_maintenance_gacha", NOT_CANCELABLE },
    { 10310111, "api_unit_bag_is_full_error" },
    { 10320101, "api_target_unit_level_max_error" },
    { 10320102, "api_party_unit_in_material_error" },
    { 10320103, "api_favorite_unit_in_material_error" },
    { 10320104, "dialog_error_monthly_ticket_schedule_over" },
    { 10330101, "api_target_unit_level_not_max_error" },
    { 10330102, "api_party_unit_in_evolve_material_error" },
    { 10330103, "api_favorite_unit_in_evolve_material_error" },
    { 10330104, "api_material_not_match_error" },
    { 10340101, "api_deck_cost_over_error" },
    { 10350101, "api_party_unit_in_sell_error" },
    { 10350102, "api_favorite_unit_in_sell_error" },
    { 10380101, "api_stamina_is_not_enough_error" },
    { 10380102, "api_stamina_is_not_match_error" },
    { 10380103, "api_locked_quest_error" },
    { 10380104, "api_quest_deck_cost_over_error" },
    { 10390101, "api_generic_error", FATAL | DELETES_BATTLE_SNAPSHOT },
    { 10390102, "api_generic_error", FATAL | DELETES_BATTLE_SNAPSHOT },
    { 10400101, "", NO_DIALOG },
    { 10410101, "api_stamina_already_max_error" },
    { 10420101, "api_unit_box_size_limit_error" },
    { 10440101, "", NO_DIALOG },
    { 10460101, "api_already_friend_error" },
    { 10460102, "api_target_friend_box_size_over_error" },
    { 10460103, "api_sender_friend_box_size_over_error" },
    { 10460104, "api_already_sent_friend_request_error" },
    { 10460107, "", NO_DIALOG },
    { 10460108, "", NO_DIALOG },
    { 10470101, "api_already_invited_error" },
    { 10490101, "api_already_entered_error" },
    { 10490102, "api_campaign_code_is_wrong_error" },
    { 10490104, "dialog_collaboration_serial_can_not_get" },
    { 10490105, "dialog_collaboration_to_consumed" },
    { 10520101, "api_death_party_not_found" },
    { 10520102, "api_death_party_grade_not_match" },
    { 10520103, "api_death_party_invalid_matching_status" },
    { 10520105, "api_death_party_already_matching_timeout" },
    { 10520106, "api_death_party_already_got_rewards" },
    { 10520108, "api_death_party_failed_to_lock_host" },
    { 10520109, "api_death_party_failed_to_lock_guest" },
    { 10560102, "api_unscheduled_error" },
    { 10560104, "api_unscheduled_error" },
    { 10610101, "api_quest_open_key_is_not_enough" },
    { 10610102, "api_quest_open_key_hc_is_not_enough" },
    { 10610103, "api_quest_open_key_schedule_out" },
    { 10610104, "api_quest_open_key_count_is_max" },
    { 10620103, "api_bike_already_shop_item_ended", OK_TO_TITLE },
    { 10620104, "api_bike_box_is_full_error" },
    { 10650113, "api_raid_battle_limit_is_already_expired", NOT_CANCELABLE | OK_TO_HOME },
    { 10650131, "api_raid_enemy_is_already_dead", NOT_CANCELABLE },
    { 10650132, "api_raid_battle_member_limit_is_over", NOT_CANCELABLE },
    { 10650133, "api_raid_enemy_is_already_dead", NOT_CANCELABLE },
    { 10650134, "api_failed_to_earn_rewards_so_rank_not_determined", NOT_CANCELABLE },
    { 10650135, "api_raid_cost_already_max_error" },
    { 19110102, "api_generic_error2", SHOWS_CODE },
    { 19110103, "api_generic_error2", SHOWS_CODE },
    { 19110104, "api_generic_error2", SHOWS_CODE },
    { 19110105, "api_generic_error2", SHOWS_CODE },
    { 19110106, "api_generic_error2", SHOWS_CODE },
    { 19110107, "dialog_daily_sign_message_inactive" },
    { 19110108, "dialog_daily_sign_message_present" },
    { 19130105, "dialog_migration_error_12", NOT_CANCELABLE | OK_TO_TITLE },
    { 19140101, "shop_dialog_message_apple_closing" },
    { 19140102, "shop_dialog_message_apple_closing" },
    { 19140103, "shop_dialog_message_apple_closing" },
    { 19140111, "dialog_error_receipt_verify_fail" },
    { 19140112, "dialog_error_receipt_verify_fail" },
    { 19140113, "", NO_DIALOG },
    { 19140114, "dialog_error_receipt_verify_fail" },
    { 19140115, "dialog_error_receipt_verify_fail" },
    { 19140116, "dialog_error_receipt_not_confirmed_yet" },
    { 19150101, "dialog_account_duplicated_error" },
    { 19150102, "dialog_account_switch_title" },
    { 19150103, "dialog_migration_error_06" },
    { 19150104, "dialog_error_platform_incorrect" },
    { 19150105, "dialog_migration_error_06" },
    { 19150106, "dialog_migration_error_06" },
    { 19150107, "dialog_migration_error_06" },
    { 19150109, "dialog_error_switch_same_account" },
    { 19160102, "dialog_zelmarsdk_error_already_bind" },
    { 19160103, "dialog_zelmarsdk_error_binded_by_other" },
};

}

// Returns a copy, so callers can't alter the table through it.
ServerErrorRule ServerErrorRule::of(int code)
{
    // The scan goes from the top and compares codes only, so the order of the rows has no effect
    // as long as their codes differ.
    for (const ServerErrorRule& rule : RULES) {
        if (rule.code == code)
            return rule;
    }
    // The fallback keeps the caller's code, because SHOWS_CODE makes getText() put it into the
    // text. An unlisted 12345 thus gives the generic text with 12345 in it, and OK leads to the
    // title.
    return { code, "api_generic_error", FATAL };
}

// Leaves this rule as it is and hands back either a copy of it or a replacement, so the caller
// must use the result.
ServerErrorRule ServerErrorRule::staying() const
{
    // Three cases keep their rule: one that doesn't lead to the title anyway, such as 10650113,
    // which goes home; one with side effects, such as 10100201, whose deletions would be lost with
    // its traits; and one that GameServerError says concerns any call.
    if (!has(OK_TO_TITLE) || hasSideEffects() || GameServerError{ code }.isAboutAnyCall())
        return *this;
    // 10100204 ends up here unless it concerns any call: its traits change from 4 + 8 to 2 + 4, so
    // OK no longer leads to the title. The code is kept and shown, since the specific text is
    // gone.
    return { code, "api_generic_error2", SHOWS_CODE | NOT_CANCELABLE };
}

std::string ServerErrorRule::getText() const
{
    const std::string key(textKey);
    // The code is passed as an argument only when the trait asks for it; the other texts are
    // looked up by key alone.
    return has(SHOWS_CODE) ? tableText(key, code) : tableText(key);
}

// Tests the same two traits as hasSideEffects(). A new trait that touches data must be added to
// both, or staying() would replace its rule and the effect would be dropped.
void ServerErrorRule::runSideEffects() const
{
    // Codes such as 10390101 have this trait alone: the run is deleted, but the player's id stays.
    if (has(DELETES_BATTLE_SNAPSHOT))
        AppData::getInstance()->deleteData(AppDataSnapshot::KEY_BATTLE);
    // forgetPlayer() deletes the battle snapshot as well, then clears the bound account, the
    // registered flag and the user id. For 10100201, which has both traits, the snapshot is simply
    // deleted twice.
    if (has(FORGETS_USER_ID))
        forgetPlayer();
}

}
