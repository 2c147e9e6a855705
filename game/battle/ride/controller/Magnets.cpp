/*
 * Runs the two magnets of the ride, of which at most one stays on, since starting either stops the
 * other first. update has to run for each step of the ride: it counts both times in the ride's
 * itemSeconds and switches a magnet off when its time is over.
 */
#include "game/battle/ride/controller/Magnets.h"

#include "game/battle/ride/BikeRide.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/BikeNode.h"
#include "game/platform/sound/playEffect.h"

namespace korvan {

void Magnets::startMagnet()
{
    stopRubMagnet();
    playEffect(ride.token, Resources::Sound::Magnet);
    ride.bike->playItemGet();
    ride.bike->getMagnetEffect()->setVisible(true);
    ride.battle.setMagnet(true);
    magnetTime = 0;
}

void Magnets::execRubMagnetByBikePartsSkill(float seconds)
{
    if (seconds <= 0)
        return;
    stopMagnet();
    // Checked before the flag is set below, so a renewal while this magnet is still on restarts
    // the time without the sound.
    if (!ride.battle.getRubMagnet())
        playEffect(ride.token, Resources::Sound::Magnet);
    rubMagnetLeft = seconds;
    ride.bike->getRubMagnetEffect()->setVisible(true);
    ride.battle.setRubMagnet(1);
}

void Magnets::update()
{
    if (ride.battle.getMagnet()) {
        magnetTime += ride.itemSeconds;
        if (magnetTime < ride.behavior.getMagnetTime())
            ride.actionLayer->collectSpheres();
        else
            stopMagnet();
    }
    // The time runs down only while the flag is set, as the subtraction stands behind the &&.
    if (ride.battle.getRubMagnet() && (rubMagnetLeft -= ride.itemSeconds) <= 0)
        stopRubMagnet();
}

void Magnets::stopMagnet()
{
    ride.bike->getMagnetEffect()->setVisible(false);
    ride.battle.setMagnet(false);
}

void Magnets::stopRubMagnet()
{
    ride.bike->getRubMagnetEffect()->setVisible(false);
    ride.battle.setRubMagnet(0);
}

}
