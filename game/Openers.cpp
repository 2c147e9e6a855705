#include "game/Openers.h"

#include "game/ui/UIUtil.h"

namespace korvan::openers {

void fillOpeners()
{
    getRequestParameters = UIUtil::getRequestParameters;
}

}
