/*
 * Numbers the layout's nodes for lookups by tag; an entry without a value follows its predecessor,
 * so NEXT_DECK is 4 and DECK_NUMBER 5, and inserting one shifts its followers.
 */
#pragma once

// The nodes of the confirmation screen's layout.
namespace korvan::confirmTags {

enum ConfirmTag {
    MESSAGE = 1,
    PREVIOUS_DECK = 3,
    NEXT_DECK,
    DECK_NUMBER,
    DIFFICULTY_CAPTION = 7,
    START_LABEL = 9,
    START = 11,
    DECKS,
    DIFFICULTY_LABEL,
    DIFFICULTY = 16,
    HELP = 20,
    LATEST_DECK_LABEL,
    LATEST_DECK = 23,
    START_TRAINING_LABEL,
    START_TRAINING = 26,
    TRAINING_ON,
    TRAINING_OFF,
    TRAINING_FRAME,
    EDIT_DECKS_LABEL = 33,
    EDIT_DECKS = 35,
};

}
