/*
 * Keeps the display texts by key and fills in their fields. init loads the table and then gives
 * newer keys the text of an older one, get looks a key up, and formatGuarded works on a text it is
 * handed, without the table. It first rewrites two kinds of field of its own, number forms and
 * grouped digits, and leaves the plain fields to fmt.
 */
#include "game/base/StringResource.h"

#include "game/base/NumberUtil.h"

#include <fmt/format.h>
#include <jansson.h>

#include <charconv>
#include <regex>
#include <utility>

namespace korvan {

namespace {

// Texts that older tables lack, and what those say in their place.
constexpr std::pair<const char*, const char*> OLDER_TEXTS[] = {
    { "api_bike_box_is_full_error", "shop_dialog_message_unknown_error" },
    { "api_broken_signature_chain_error", "dialog_back_to_title" },
    { "api_outdated_screen_error", "shop_dialog_message_unknown_error" },
    { "api_price_has_changed_error", "shop_dialog_message_unknown_error" },
    { "api_raid_cost_already_max_error", "dialog_modal82.9.fulfill" },
    { "battle_closed_loses_run", "dialog_retry_or_go_top" },
    { "bike_garage_name_dialog", "menu_bike_garage" },
    { "death_Death_Party_Invite_Over", "api_death_party_already_matching_timeout" },
    { "death_no_section", "menu_no_quest_message_01" },
    { "dialog_daily_sign_message_closed", "api_unscheduled_error" },
    { "dialog_daily_sign_rules", "dialog_daily_sign_message_inactive" },
    { "dialog_error_receipt_not_confirmed_yet", "dialog_refresh_failure_message" },
    { "dialog_error_unknown_account", "dialog_back_to_title" },
    { "dialog_error_unknown_phone", "dialog_back_to_title" },
    { "dialog_modal25.send", "common_ok" },
    { "dialog_retire.02_duel", "dialog_retire.02_renewal" },
    { "dialog_retry_or_lose_run", "dialog_retry_or_go_top" },
    { "dialog_warning_enhance_in_vain", "dialog_warning_skill_level" },
    { "quest_duel_without_rival", "api_death_party_not_found" },
    { "quest_start_without_enemy", "api_unscheduled_error" },
    { "raid_cost_has_changed", "api_stamina_is_not_match_error" },
    { "ranking_no_deck", "shop_dialog_message_unknown_error" },
    { "shop_dialog_message_payment_under_way", "dialog_refresh_failure_message" },
};

// `{0|gem|gems}` becomes "gem" where the value 0 reads "1", and "gems" elsewhere.
std::string chooseNumberForms(std::string text, fmt::format_args values)
{
    static const std::regex FORMS(R"(\{(\d+)\|([^|{}]*)\|([^|{}]*)\})");
    // Each pass replaces one field by a shorter text, so the loop ends. The search for "|" spares
    // texts without such a field the regex.
    for (std::smatch found; text.find('|') != text.npos && std::regex_search(text, found, FORMS);) {
        // An index beyond the values throws fmt::format_error here, which formatGuarded catches.
        const bool isOne = fmt::vformat("{" + found.str(1) + "}", values) == "1";
        const std::string form = found.str(isOne ? 2 : 3);
        text.replace(found.position(), found.length(), form);
    }
    return text;
}

// `{0:L}` becomes "1,500" where the value 0 reads "1500". What is no whole number, or has its commas, stays as it is.
std::string groupDigits(std::string text, fmt::format_args values)
{
    static const std::regex GROUPED(R"(\{(\d+):L\})");
    for (std::smatch found; text.find(":L}") != text.npos && std::regex_search(text, found, GROUPED);) {
        const std::string field = "{" + found.str(1) + "}";
        const std::string value = fmt::vformat(field, values);
        const char* end = value.data() + value.size();
        long long number = 0;
        // A whole number has to be read to its end. "12.5" stops at the point, and a number too
        // large for long long reports an error, so both get the plain field, which vformat fills
        // later.
        const auto [rest, error] = std::from_chars(value.data(), end, number);
        const bool isWhole = error == std::errc() && rest == end;
        text.replace(found.position(), found.length(), isWhole ? NumberUtil::getNumberStringWithCommas(number) : field);
    }
    return text;
}

}

StringResource* StringResource::getInstance()
{
    static StringResource instance;
    return &instance;
}

void StringResource::init(json_t* json)
{
    table.reset();
    if (!json)
        return;

    // Made before the entries are read, so an object without any still counts as initialized.
    table.emplace();
    const char* key = nullptr;
    json_t* entry = nullptr;
    json_object_foreach(json, key, entry)
    {
        // An entry without a text string, or with an empty key, is skipped.
        if (const char* text = json_string_value(json_object_get(entry, "text")); text && *key)
            table->emplace(key, text);
    }
    // Runs after the load, since emplace keeps what is already there. If the older key is missing
    // too, the newer one is stored with "".
    for (const auto& [newer, older] : OLDER_TEXTS)
        table->emplace(newer, get(older)); // unless the table has it
}

std::string StringResource::get(const std::string& key) const
{
    if (!table)
        return "";
    const auto found = table->find(key);
    return found == table->end() ? "" : found->second;
}

std::string formatGuarded(const std::string& text, fmt::format_args values)
{
    try {
        // The number forms have to be chosen before vformat runs, which would reject a "|" in a
        // field. Texts among the values are inserted by this last vformat alone, so braces in them
        // aren't read as fields.
        return fmt::vformat(groupDigits(chooseNumberForms(text, values), values), values);
    } catch (const fmt::format_error&) {
        return text;
    }
}

}
