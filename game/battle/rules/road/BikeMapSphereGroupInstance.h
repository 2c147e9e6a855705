#pragma once

#include "game/master/elements/Element.h"

namespace korvan {

// A group of spheres as it lies on the road. Its spheres share it, so all change colour at once, and the last one
// that is taken completes it.
class BikeMapSphereGroupInstance {
public:
    explicit BikeMapSphereGroupInstance(int totalSphereCount)
        : totalSphereCount(totalSphereCount)
    {
    }

    Element getElement() const { return element; }
    void setElement(Element value) { element = value; }
    int getTotalSphereCount() const { return totalSphereCount; }
    int getCurrentSphereCount() const { return currentSphereCount; } // those not taken yet
    void setCurrentSphereCount(int count) { currentSphereCount = count; }
    bool getRubMagnet() const { return rubMagnet; }
    void setRubMagnet(bool isAttracted) { rubMagnet = isAttracted; }
    bool getFever() const { return fever; }
    void setFever(bool isFever) { fever = isFever; }

private:
    Element element = Element::FIRE;
    int totalSphereCount;
    int currentSphereCount = 0;
    bool rubMagnet = false;
    bool fever = false;
};

}
