-- situation: hive
-- He flies to his hive, reads the cards of what stands there, and comes home.
local function read_card(place, class, action)
    if not sees(class .. "_" .. action) then tap_place(place) end
    tap(class .. "_" .. action)
    look("UIFormInfoAndUpgrade", place .. "_" .. action)
    tap("UIFormInfoAndUpgrade/#Close")
    wait_until_closed("UIFormInfoAndUpgrade")
    settle(60)
end

fly_to_hive()
expect("the state of the campaign", world("zerg", "campaign_state", "state"), 10)
picture("hive")
read_card("laboratory", 45000, "info")
read_card("laboratory", 45000, "upgrade")
read_card("chamber", 96100, "info")
read_card("chamber", 96100, "upgrade")
tap_place("altar")
picture("altar")
tap("UIFormRuzozBaseMain/#HomeButton")
wait_for_object("UIFormBattleButton/#Button")
