/*
 * Builds the queries for the support site and offers to open it. An inquiry and a data recovery
 * differ only in the query that they hand to offerSupportPage. The query of getRequestParameters
 * is separate and begins without a question mark, which is left to its caller.
 */
#include "game/base/Deployment.h"
#include "game/base/StringUtil.h"
#include "game/net/HttpHeaderUtil.h"
#include "game/platform/links/UrlScheme.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/offerOutsideLink.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

std::string parameter(std::string_view name, std::string_view value)
{
    // The leading "&" means that something must already stand in the query. Encoding keeps an "&"
    // or "=" within a value from splitting it.
    return fmt::format("&{}={}", name, StringUtil::percentEncode(value));
}

void offerSupportPage(const AssetToken& token, std::string query)
{
    // The query is captured by value, so the callback doesn't depend on this call's own string.
    offerOutsideLink(token, Outside::Page,
        [query] { UrlScheme::getInstance()->open("https", Deployment::current().supportHost, query); });
}

}

std::string UIUtil::getRequestParameters()
{
    std::string query = "app_id=" + Deployment::current().paymentAppId + parameter("x_app_id", "60400")
        + parameter("x_uid", UserData::getInstance()->getID());
    if (std::string version = HttpHeaderUtil::getVersionName(); !version.empty())
        query += parameter("version", version);
    return query;
}

void UIUtil::showInquiry(
    const AssetToken& token, const std::string& purchaseId, const std::string& receipt, const std::string& signature)
{
    std::string query = "?action=inquiry_form";
    // The purchase is described completely or not at all.
    if (!purchaseId.empty() && !receipt.empty() && !signature.empty())
        query +=
            parameter("purchase_id", purchaseId) + parameter("receipt", receipt) + parameter("signature", signature);
    offerSupportPage(token, query);
}

void UIUtil::showDataRecovery(const AssetToken& token)
{
    offerSupportPage(token, "?action=data_recovery_form");
}

}
