-- situation: hive
-- He flies to his hive, taps what stands there, and comes home.
fly_to_hive()
expect("the state of the campaign", world("zerg", "campaign_state", "state"), 10)
picture("hive")
tap_place("laboratory")
wait_for_object("UIFormSelectedObject")
picture("selected")
tap_place("altar")
picture("altar")
tap("UIFormRuzozBaseMain/#HomeButton")
wait_for_object("UIFormBattleButton/#Button")
