-- situation: hive
-- He flies to his hive, reads the cards of what stands there, fills the incubator, and comes home.
local function read_card(place, class, action)
    object_of(class) -- A card closes when work begins on its building.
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
read_card("incubator", 95100, "info")
if not sees("95100_recharge_all") then tap_place("incubator") end
for _, action in ipairs({ "recharge_all", "finish_now" }) do
    wait_for_object("95100_" .. action)
    settle()
    tap("95100_" .. action)
    look("UIFormMessageBox/#Yes", action)
    tap("UIFormMessageBox/#Yes")
    wait_until_closed("UIFormMessageBox")
end
wait_until("a full incubator", function() return has("larva") == 40 end)
wait_until_sent()
tap("UIFormRuzozBaseMain/#HomeButton")
wait_for_object("UIFormBattleButton/#Button")
