-- situation: hive
-- He flies to his hive, taps what stands there, and comes home.
local places = { laboratory = { -2.8, 2.8 }, altar = { -2.8, 11.3 }, ziggurat = { -9.2, 9.2 } }

local function tap_place(name) tap_cell(places[name][1] - 0.5, places[name][2] - 0.5) end

wait_for_home()
wait_for_map()
wait_until_sent()
expect("the state of the campaign", world("zerg", "campaign_state", "state"), 10)
look_at_cell(33, 2)
pass(2)
tap_cell(30, 4)
wait_for_object("UIFormRuzozBaseMain/#HomeButton")
pass(6)
picture("hive")
tap_place("laboratory")
wait_for_object("UIFormSelectedObject")
rest(0.5)
picture("selected")
tap_place("altar")
rest(0.5)
picture("altar")
tap("UIFormRuzozBaseMain/#HomeButton")
wait_for_object("UIFormBattleButton/#Button")
