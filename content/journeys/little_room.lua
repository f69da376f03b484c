-- situation: brimful
-- His storages are nearly full. He is told before the first unit lands, and the result says what came and what did not.
-- cannot bear attacks: it counts what a battle brings
wait_for_map()
tap("UIFormBuilderBattleScanButton/Button")
wait_for_battle("ready")
pass(1)
picture("little_room_before")
local goods = { minerals = "#Minerals", uranium = "#Uranium" }
local function has(good) return world("user", "resources", good) end
local before = { minerals = has("minerals"), uranium = has("uranium") }
deploy_army(-17)
wait_for_battle("over", 300)
wait_for_object("UIFormBattleResultModern/#OkButton")
pass(3)
picture("little_room_result")
local function shown(good, part) return number_in("UIFormBattleResultModern/" .. goods[good] .. "/" .. part) end
for good in pairs(goods) do expect("whether some " .. good .. " stayed behind", shown(good, "#Left") > 0, true) end

-- A rest point pays that, too.
tap("X2Btn")
rest(2)
picture("little_room_doubled")
for good, place in pairs(goods) do
    expect("what the result says of it", text_of("UIFormBattleResultModern/" .. place .. "/#Left"), "")
end
local came = { minerals = shown("minerals", "#Count"), uranium = shown("uranium", "#Count") }
tap("UIFormBattleResultModern/#OkButton")
wait_for_return()
wait_until_sent()
for good in pairs(goods) do expect("the " .. good, has(good) - before[good], came[good]) end

-- Nor is there room for what his mines have dug. The button says so, as the bubble over the mine does.
local mine, refusal = object_of(30300), "UIFormMessages/=Build or upgrade a Mineral Storage to store more!"
look_at_object(mine)
tap_object_for("30300_collect", mine)
wait_until("silence", function() return not sees(refusal) end, 20)
tap("30300_collect")
wait_for_object(refusal)
