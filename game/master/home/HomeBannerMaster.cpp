/*
 * Orders home banners for display; the overload for pointers handles null and leaves the rest to
 * the other.
 */
#include "game/master/home/HomeBannerMaster.h"

namespace korvan {

bool HomeBannerMaster::compare(const HomeBannerMaster& first, const HomeBannerMaster& second)
{
    if (first.getPriority() != second.getPriority())
        return first.getPriority() > second.getPriority();
    return first.getID() > second.getID();
}

bool HomeBannerMaster::compare(
    const std::shared_ptr<HomeBannerMaster>& first, const std::shared_ptr<HomeBannerMaster>& second)
{
    // Two nulls give false, as a strict order for sorting requires.
    return first && (!second || compare(*first, *second));
}

}
