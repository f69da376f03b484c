-- The main road of the game, by taps alone. It begins in the situation "outpost".
local function click(name)
    tap(name)
    settle(20)
end

local function buy(category, class, count)
    local before = world("user", "buildings", class)
    click("UIFormShopButton/Button")
    click("UIFormShop/#" .. category)
    settled_picture("road_shop_" .. category)
    click("UIFormShop/#Root")
    settle()
    for _ = 1, count do
        click(class .. "_accept")
        settle()
    end
    if sees(class .. "_refuse") then click(class .. "_refuse") end
    expect("the buildings of the class " .. class, world("user", "buildings", class), before + count)
end

local function collect()
    local before = has("minerals")
    tap_object(object_of(30300))
    expect_soon("minerals after collecting", function() return has("minerals") > before end, true)
end

local function move()
    local tower = take_action(10100, "move")
    settle()
    look_at_cell(10, 10)
    tap_cell(10, 10)
    settle()
    click("10100_accept")
    expect("the tower stands near the finger", math.abs(world("map", tower, "x") - 10) <= 1, true)
end

local function upgrade()
    local storage = take_action(30200, "upgrade")
    local code = world("map", storage, "code")
    settled_picture("road_card")
    tap(card .. "/#UpgradeButton")
    wait_until_closed(card)
    settle()
    if not sees("30200_finish_now") then tap_object(storage) end
    local function is_done() return world("map", storage, "code") == code + 1 end
    tap_unless(is_done, "30200_finish_now")
    settle(20)
    tap_unless(is_done, "UIFormMessageBox/#Yes")
    wait_until("the storage's next level", is_done)
end

local function order_units()
    local factory = take_action(50100, "order", object_of(50100, object_of(50100))) -- The first one is full.
    local before = world("factory_units", factory, 100)
    settle()
    for _ = 1, 2 do click("UIFormOrderUnits/#100") end
    settled_picture("road_order")
    click("UIFormOrderUnits/#Close")
    wait_until("the marines", function() return world("factory_units", factory, 100) == before + 2 end, 60)
    settled_picture("road_marines")
end

local function use_card(class, x, y)
    tap("UIFormDeployUnits/#Card" .. class)
    settle(5)
    tap_cell(x, y)
    settle(5)
end

local function fight(has_hero)
    look_at_cell(0, -14)
    if has_hero then use_card(6000, 0, -17) end
    land_everybody(0, -17)
    use_card(2000, 0, -6)
    settled_picture("road_fight")
    wait_for_battle("over", 300)
    wait_for_object("OkButton")
    settled_picture("road_result")
    tap("OkButton")
    wait_for_return()
    wait_for_checker()
    expect("the checker's verdict", last_raid("is_checked"), "True")
end

local function attack()
    click("UIFormBuilderBattleScanButton/Button")
    wait_for_battle("ready")
    settled_picture("road_scan")
    tap("UIFormBattleButtons/#ScanButton")
    wait_until("the way to the next opponent", function() return battle_stage() ~= "ready" end)
    wait_for_battle("ready")
    settle(90)
    local minerals = has("minerals")
    fight(true)
    expect("a star", tonumber(last_raid("stars")) > 0, true)
    expect("minerals at home", has("minerals") > minerals, true)
end

local function avenge()
    local minerals = has("minerals")
    be_attacked()
    restart()
    wait_for_object("UIFormLastAttacks")
    local lost = number_in("UIFormLastAttacks/#LostMinerals/#Value") -- also from the mines
    expect("whether the summary names all minerals that are gone", lost >= minerals - has("minerals"), true)
    settled_picture("road_attacked")
    click("UIFormLastAttacks/#Ok")
    click("BattleLog")
    settled_picture("road_log")
    tap("UIFormScanAndHistory/#ReplayButton")
    wait_for_battle("running")
    pass(5)
    settled_picture("road_replay")
    tap("UIFormPlayingReplay/#ReturnHomeButton")
    wait_for_return()
    take_revenge()
    settle(90)
    fight()
end

local function start_again()
    local function holdings()
        return table.concat({ has("spice"), world("user", "stats", "fame"), world("user", "buildings", 20100),
                              world("map", object_of(10100), "x"), new_id() }, " ")
    end
    wait_until_sent()
    local before = holdings()
    restart()
    wait_for_base()
    expect("the base after a new start", holdings(), before)
end

-- `before_each` is called with the number of every stretch of the road.
function walk_main_road(before_each)
    local stretches = {
        collect,
        function() buy("Resources", 30100, 1) end,
        function() buy("Defences", 20100, 3) end,
        move, upgrade, order_units, attack, order_units, avenge, start_again,
    }
    wait_for_base()
    settle(90)
    settled_picture("road_base")
    for number, walk in ipairs(stretches) do
        if before_each then before_each(number) end
        walk()
    end
end
