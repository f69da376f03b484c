-- situation: veteran
-- The player asks his squad for units; then a pilot applies.
wait_for_map()
tap("UIFormSquadButton/SquadButton")
wait_for_object("UIFormSquadControl")
pass(2)
tap("UIFormSquadControl/#UnitsRequestSmallButton")
wait_for_object("UIFormMessageInputYesNo")
pass(1)
tap("UIFormMessageInputYesNo/#ApplyButton")
wait_for_object("UIFormSquadControl/#AcceptAllButton")
