/*
 * Reads how to detect, open or install one app, with a scheme and a store link for each of four
 * stores and a package for all but Apple's. The type tells which getters matter: getWebUrl for
 * "web", the store fields otherwise. Nothing here picks the store, so the caller has to take the
 * getters of its own platform.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// Another app that the game can detect and open, as each store knows it, or a web page when its type is "web".
class CollaborationTargetSchemeMaster
    : public JsonRow<CollaborationTargetSchemeMaster, MasterTypes::TYPE_COLLABORATION_TARGET_SCHEME> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getType() const { return text("type"); }
    // The key ends in "schema", unlike the "scheme" of the other stores, and has to match the row.
    std::string getAppleScheme() const { return text("apple_schema"); }
    std::string getAppleStoreLink() const { return text("apple_store_link"); }
    std::string getGooglePackage() const { return text("google_package"); }
    std::string getGoogleStoreLink() const { return text("google_store_link"); }
    std::string getGoogleScheme() const { return text("google_scheme"); }
    std::string getAmazonPackage() const { return text("amazon_package"); }
    std::string getAmazonStoreLink() const { return text("amazon_store_link"); }
    std::string getAmazonScheme() const { return text("amazon_scheme"); }
    std::string getKddiPackage() const { return text("kddi_package"); }
    std::string getKddiStoreLink() const { return text("kddi_store_link"); }
    std::string getKddiScheme() const { return text("kddi_scheme"); }
    std::string getWebUrl() const { return text("web_url"); }
    bool getIsVisibleRewardCode() const { return flag("is_visible_reward_code"); }
    // The list ends at the first null in the row.
    std::vector<std::string> getSchemeParamters() const { return texts("scheme_parameters", UP_TO_NULL); }
};

}
