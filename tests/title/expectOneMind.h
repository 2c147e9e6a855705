#pragma once

// Downloads the player's state anew, and expects it to be what the device had already.
void expectOneMind();
