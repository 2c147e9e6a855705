/*
 * Looks through the rows of all tables, whatever their type, and stops at the first whose news_id
 * has no page.
 */
#include "content/builder/master/checkNotices.h"

#include <fmt/format.h>

namespace content {

void checkNotices(const MasterSources& sources, const References::HasFile& hasFile)
{
    for (const auto& [type, table] : sources.getTables()) {
        for (const auto& [id, row] : table) {
            const std::string_view notice = korvan::json::text(json_object_get(row.value.get(), "news_id"));
            const std::string page = fmt::format("web/information/{}.html", notice);
            // A news_id of "12" needs web/information/12.html; a row without one needs nothing.
            if (!notice.empty() && !hasFile(page))
                row.fail(fmt::format("its notice has no page, which would be content/host/{}", page), "news_id");
        }
    }
}

}
