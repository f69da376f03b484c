-- situation: arrival
-- One player walks the whole road, from his first start to the last center, his hive and a won war. Goods come by letter and
-- time is skipped, but nothing is put into his world. On the way he comes by all that the situations begin with.
-- cannot bear anything: it works on every building of the base at once
is_interrupted = true

local day = 86400

-- Until nobody has anything more to say or to show
local function listen_to_all()
    local quiet = 0
    while quiet < 90 do
        quiet = quiet + 1
        if story_waits() then
            go_on_with_story()
            quiet = 0
        elseif close_what_came_uninvited() or sees("UIFormOpenObjectEffect") or sees("DeduvaReceivedEffect") then
            quiet = 0
        end
        coroutine.yield()
    end
end

local function arrive()
    wait_for_home()
    remember()
    wait_until("the flight to his base", scene_plays, 60)
    wait_until("the end of the flight", function() return not scene_plays() end, 60)
    wait_for_map()
    tap("UIFormSkipTutorial/#Skip")
    tap("UIFormMessageBox/=Yes")
    wait_until("the end of the lessons", function() return world("user", "tutor", "completed") == 1 end, 30)
    command("ChangeName", 0, { new_name = "Wayfarer" })
    wait_for_base()
end

local function grow_to(level)
    while center_level() < level do
        receive("minerals 2000000, uranium 2000000, gold_ore 100000, spice 20000")
        upgrade(object_of(40100))
        build_what_is_allowed()
    end
    upgrade_what_is_allowed(70100, 51100, 60100)
    for _, class in ipairs({ 200, 400, 900 }) do research(class) end
    wait_until_sent()
end

local function train_all()
    if center_level() > 5 then train({ { 900, .7 } }) end
    train({ { 400, .5 }, { 200, 1 } })
end

-- He fights there for these asteroids, one mission after the other.
local function fight_in(fly, ...)
    listen_to_all()
    fly()
    listen_to_all()
    for _, code in ipairs({ ... }) do
        train_all()
        fight_for(code)
        remember()
    end
    leave_sky()
end

-- His hall brings an invitation, and with it mates.
local function join_squad()
    be_away(day)
    listen_to_all()
    wait_until("the invitation", function() return take_letters("squad_join_open") > 0 end)
    wait_until("his squad", function() return squad_name() ~= "" end)
    rest(3)
    pass(5)
end

local function try_land()
    command("AddDemoAsteroidSkin", 0, { skinId = "frost" })
    command("SetAsteroidSkin", 0, { skinId = "frost" })
    remember()
    command("SetAsteroidSkin", 0, {})
end

-- The hole opens a day after it has come. Behind it lies what is left of a hive.
local function win_zerg_campaign()
    be_away(day)
    be_away(day)
    remember()
    fight_in(fly_through_hole, 500301, 500302, 500303)
    for _ = 1, 3 do
        be_away(day)
        remember()
    end
    expect("the state of the campaign", world("zerg", "campaign_state", "state"), 10)
end

-- Larvae come from the incubator, and experience from what the first zerg eats.
local function breed_zergs()
    local laboratory, factory = object_of(45000), object_of(55100)
    upgrade_what_is_allowed(45000)
    receive("larva 100")
    for cell, zerg in ipairs({ 3400, 3500, 3400 }) do
        command("build_zerg_unit", laboratory, { cell_index = cell, unit_class_id = zerg })
        for _ = 1, 7 do
            command("order", factory, { unit_class_id = 400 })
            command("finish_production_now", factory)
            command("sacrifice_unit", laboratory, { cell_index = cell, unit_class = 400 })
        end
    end
end

local function adorn_base()
    receive("entity_fr 7, impulse_sh 7, spirit_cr 7, shadow_fr 7")
    upgrade_what_is_allowed(75100)
    for _, statue in ipairs({ 5001, 5102, 5203, 5301 }) do put_up_statue(statue) end
    for _, decoration in ipairs({ 95001, 95002, 95003, 95004, 95005, 95006, 95201 }) do build_one(decoration) end
end

-- A hero's skin, a module and a skin of the ship. The game assembles what is complete by itself.
local function assemble_cards()
    receive("card_full 31 1, card_full 21 1, card_full 61 1")
    for _, card in ipairs({ 31, 21, 61 }) do
        wait_until("the card " .. card, function() return world("cards", card, "activated") == 1 end, 20)
    end
end

local function trade_in_port()
    receive("dark_matter 500")
    command("buy_resource", 0, { item_code = 1111701 }) -- a token for the pass
    for item = 1, 40 do
        local is_open = world("embassy", "items", item) > 0 and rule("embassy", item, "points") == ""
        if is_open and world("user", "embassy", "dark_matter") == 0 then
            command("buy_embassy_item", 0, { item_code = item })
        end
    end
end

local war = "UIFormSquadWarMainMVVM"
local function open_war()
    listen_to_all()
    tap("UIFormSquadButton/SquadWarButton")
    wait_for_object(war .. "/#Home")
    pass(3)
end

-- Where its base stands on the map of the war, from the middle of the screen
local weakest, third = { 495, -60 }, { 306, -60 }
local function attack_in_war(place)
    local center = middle()
    try_for("UIFormSelectedObject/=Attack", "the enemy's base", function()
        wait_for_pictures()
        tap_spot(center.x + place[1], center.y + place[2])
    end, 3)
    tap("UIFormSelectedObject/=Attack")
    tap("UIFormArmyManagement/#AttackButton")
    fight(-22)
    go_home()
    wait_for_object(war .. "/#Home")
end

-- Wars follow one another: four hours to prepare, eight to fight, four of truce.
local function wait_in_war(what, is_so, step)
    local till = seconds() + 120
    while seconds() < till do
        open_war()
        if is_so() then return end
        rest(3) -- The server fights the battles of his mates.
        be_away(step)
    end
    error("the war does not come to " .. what, 0)
end

local function win_war()
    wait_in_war("its battles", function() return text_of(war .. "/#Stage/Attacks") ~= "" end, 2 * 3600)
    for _, place in ipairs({ weakest, third }) do
        train_all()
        attack_in_war(place)
    end
    be_away(8 * 3600)
    wait_in_war("its end", function() return text_of(war .. "/#Last/Label") == "Result" end, 60)
    tap(war .. "/#Last")
    wait_until("the outcome", function() return text_of("SquadWarResultEffect/#TxtVictory") ~= "" end, 20)
    expect("how the war has ended", text_of("SquadWarResultEffect/#TxtVictory"), "Victory!")
    restart()
    wait_for_base()
end

-- What the situations begin with is reached on this road, but for:
local elsewhere = {
    ["first_offer/"] = "sold for money, and this game takes none", ["rubin/"] = "so are these packs",
    ["user/special_deduva/"] = "these", ["user/bonus_deduva/"] = "these", ["user/other/bonus_deduva"] = "these",
    ["user/other/generic_sale"] = "their sale", ["user/store_subscription/"] = "the club",
    ["user/subscriptions/"] = "deduvas for a month", ["/presale_wanted"] = "what is sold before a short pass",
    ["user/resources/"] = "goods, which letters bring", ["inventory_general/"] = "goods", ["boxes/inventory/"] = "goods",
    ["cards/%d+/"] = "more cards and fragments", ["buildings/unlocked/"] = "news that only a server can have",
    ["ach_groups/"] = "a server's groups of achievements, which show nothing",
    ["tournament_user_top_place"] = "the cup of a tournament",
    ["client_values/"] = "tours that begin by themselves: hive_tour, ziggurat_tour and space_tour"
}

local function expect_all_reached()
    for _, line in ipairs(unreached()) do
        local reason
        for place, why in pairs(elsewhere) do reason = reason or line:find(place) and why end
        expect("what a situation has and nobody else can reach", reason and "" or line, "")
    end
end

local stretches = {
    arrive,
    function() grow_to(3) end,
    function() fight_in(fly_out, 500211, 500211) end,
    function() grow_to(4) end,
    try_land,
    function() grow_to(12) end,
    join_squad,
    win_war, -- before days go by, since the server fights every battle of each war
    function() fight_in(fly_out, 500212, 500212, 500001, 500002, 500003) end,
    win_zerg_campaign,
    breed_zergs,
    adorn_base,
    assemble_cards,
    trade_in_port,
    expect_all_reached
}
for _, walk in ipairs(stretches) do
    walk()
    remember()
end
wait_until_sent()
