/*
 * Describes the speakers of dialogs as compile-time constants: where the content and the figure
 * stand, which texts, model and voice belong to them, and which animations they play. Each speaker
 * is one AvatarSetup inside Avatars. The setups hold keys instead of finished texts, and the
 * getters translate them when a dialog asks. Nothing here changes at run time, so the constants
 * can be shared without copying.
 */
#pragma once

#include "engine/ui/layout/LayoutGroup.h"

namespace orvanta {

// An aggregate filled by position, so the order of the fields is part of every constant below. A
// field put in the middle shifts the values after it. Neighbours of one type, such as the two
// paddings or the string views, can be swapped without the compiler noticing.
struct AvatarSetup { // who speaks in a dialog, and how he is shown
    Padding MainContentPadding, BackgroundOffset;
    Vector2 RendererPosition;
    // Views, not strings, which lets the constants be constexpr. They must point to text that
    // lives as long as the setup; the literals below live as long as the program.
    std::string_view NameKey, BlueLabelKey, YellowLabelKey;
    // Independent of NameKey: two setups may share a name and show different models.
    std::string_view RenderModelId;
    std::string_view TtsProfile; // his voice
    // The two are chosen per model: the setups below agree on 0 for the main animation but not on
    // the talking one.
    int32_t MainAnimationIndex = 0, TalkAnimationIndex = 0;
    bool RandomNoAttentionAnimation = false;

    std::string GetAvatarName() const;
    std::string GetAvatarBlueLabelValue() const;
    std::string GetAvatarYellowLabelValue() const;
};

// Static constexpr members are implicitly inline, so each setup is one object in the whole
// program, and a pointer or reference to it stays valid.
struct Avatars {
    // Read by position: 255, 10, 10, 10 is MainContentPadding, 132, 0, 0, 0 is BackgroundOffset
    // and -142.5, 0 is RendererPosition. Then come the name, blue and yellow label keys, the
    // model, the voice, main animation 0, talk animation 4 and no random animation. The model is
    // called jane although the keys say Duru, so one can't be derived from the other.
    static constexpr AvatarSetup DuruAvatarSetup{{255, 10, 10, 10},
                                                 {132, 0, 0, 0},
                                                 {-142.5f, 0},
                                                 "npc_name_Duru",
                                                 "fe_blue_label_Duru",
                                                 "fe_yellow_label_Duru",
                                                 "jane",
                                                 "duru_avatar",
                                                 0,
                                                 4,
                                                 false};
    // Placed like Duru, but with RandomNoAttentionAnimation on, which only this setup and the
    // green one have.
    static constexpr AvatarSetup DazuAvatarSetup{{255, 10, 10, 10},
                                                 {132, 0, 0, 0},
                                                 {-142.5f, 0},
                                                 "npc_name_Dazu",
                                                 "fe_blue_label_Dazu",
                                                 "fe_yellow_label_Dazu",
                                                 "dazu",
                                                 "dazu_avatar",
                                                 0,
                                                 4,
                                                 true};
    // Differs from DazuAvatarSetup in the model alone. Name, labels, voice and figures are
    // repeated, so a change to one of them has to be made in both places.
    static constexpr AvatarSetup DazuGreenAvatarSetup{{255, 10, 10, 10},
                                                      {132, 0, 0, 0},
                                                      {-142.5f, 0},
                                                      "npc_name_Dazu",
                                                      "fe_blue_label_Dazu",
                                                      "fe_yellow_label_Dazu",
                                                      "dazu_green",
                                                      "dazu_avatar",
                                                      0,
                                                      4,
                                                      true};
    // The placing is his own: the content padding starts with 366 instead of 255, the background
    // offset with 100 instead of 132, and the renderer's second coordinate is 30. His talk
    // animation is 2, where the setups other than the engineer's have 4.
    static constexpr AvatarSetup EngineerAvatarSetup{{366, 10, 10, 10},
                                                     {100, 0, 0, 0},
                                                     {-142.5f, 30},
                                                     "npc_name_Engineer",
                                                     "fe_blue_label_Engineer",
                                                     "fe_yellow_label_Engineer",
                                                     "engineer",
                                                     "engineer_avatar",
                                                     0,
                                                     2,
                                                     false};
    // The same name, labels, voice and animations as the engineer above, with another model. The
    // padding and the renderer position are the usual ones again, but the background offset starts
    // with 103, so the figures of neither setup can simply be copied to the other.
    static constexpr AvatarSetup EngineerWithoutDroneAvatarSetup{{255, 10, 10, 10},
                                                                 {103, 0, 0, 0},
                                                                 {-142.5f, 0},
                                                                 "npc_name_Engineer",
                                                                 "fe_blue_label_Engineer",
                                                                 "fe_yellow_label_Engineer",
                                                                 "engineerWithoutDrone",
                                                                 "engineer_avatar",
                                                                 0,
                                                                 2,
                                                                 false};
    // Placed and animated like Duru. The model id has a capital Q and the voice has none; both are
    // separate identifiers, so the spelling must stay as it is.
    static constexpr AvatarSetup ZergQueenAvatarSetup{{255, 10, 10, 10},
                                                      {132, 0, 0, 0},
                                                      {-142.5f, 0},
                                                      "npc_name_ZergQueen",
                                                      "fe_blue_label_ZergQueen",
                                                      "fe_yellow_label_ZergQueen",
                                                      "zergQueen",
                                                      "zergqueen_avatar",
                                                      0,
                                                      4,
                                                      false};
    // Texts and voice go by the number, Zerg1 and zerg1, while the model goes by the kind,
    // zergBug. A search for one name won't find the other.
    static constexpr AvatarSetup ZergBugAvatarSetup{{255, 10, 10, 10},
                                                    {132, 0, 0, 0},
                                                    {-142.5f, 0},
                                                    "npc_name_Zerg1",
                                                    "fe_blue_label_Zerg1",
                                                    "fe_yellow_label_Zerg1",
                                                    "zergBug",
                                                    "zerg1_avatar",
                                                    0,
                                                    4,
                                                    false};
    // Number 2 in its texts and voice, zergEater as a model; the figures equal those of the bug.
    static constexpr AvatarSetup ZergEaterAvatarSetup{{255, 10, 10, 10},
                                                      {132, 0, 0, 0},
                                                      {-142.5f, 0},
                                                      "npc_name_Zerg2",
                                                      "fe_blue_label_Zerg2",
                                                      "fe_yellow_label_Zerg2",
                                                      "zergEater",
                                                      "zerg2_avatar",
                                                      0,
                                                      4,
                                                      false};
    // Number 3 in its texts and voice, zergScarab as a model. Another of these needs its own three
    // text keys, model and voice, while the figures can be taken over.
    static constexpr AvatarSetup ZergScarabAvatarSetup{{255, 10, 10, 10},
                                                       {132, 0, 0, 0},
                                                       {-142.5f, 0},
                                                       "npc_name_Zerg3",
                                                       "fe_blue_label_Zerg3",
                                                       "fe_yellow_label_Zerg3",
                                                       "zergScarab",
                                                       "zerg3_avatar",
                                                       0,
                                                       4,
                                                       false};
};

} // namespace orvanta
