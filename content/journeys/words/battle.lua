-- Battles, mostly without their screens. `src/practice/battles/README.md` lists the steps.

function wait_for_battle(stage, limit)
    wait_until("a battle that is " .. stage, function() return battle_stage() == stage end, limit)
end

-- Without a name the server chooses.
function scan(name)
    command("scan", 0, { pvp = 1, force_name = name })
    wait_for_battle("ready")
    wait_until("the last form of the battle", function() return sees("UIFormEmoticons") end)
end

-- Everybody lands along the edge with this y, one in each frame. What a slow machine loads in a battle counts as forgotten,
-- so its last form is there first.
function deploy_army(y, most)
    local is_late, landed = deadline(5), 0
    while not sees("UIFormEmoticons") and not is_late() do coroutine.yield() end
    for class in army_in_battle():gmatch("%d+") do
        if landed == most then return end
        expect("the deploy of a " .. class, try_deploy(tonumber(class), landed * 5 % 13 - 6, y), true)
        landed = landed + 1
        coroutine.yield()
    end
end

-- The result screen sends the battle a few seconds after its end.
function finish_battle()
    wait_for_battle("over", 300)
    wait_until("the end in the battle's log", is_end_logged)
    pass(3)
    send_battle()
end

function wait_for_return()
    wait_until("the end of the battle's view", function() return battle_stage() == "none" end)
    wait_for_map()
end

function go_home()
    command("return_from_battle", 0, { need_world = 1 })
    wait_until_sent() -- Who is at home already gets his base anew, and would lose what he orders before.
    wait_for_return()
end

-- The card of each kind is chosen, and the cell is tapped once for each of its units.
function land_everybody(x, y)
    look_at_cell(x, y)
    local chosen
    for class in army_in_battle():gmatch("%d+") do
        if class ~= chosen then tap("UIFormDeployUnits/#Card" .. class) end
        chosen = class
        settle(2) -- A touch counts as one on a form until a frame has passed without any.
        tap_cell(x, y)
    end
end

-- One unit of a card that shows lands by a tap, and with it the battle begins. It gives its class.
function land_first(y)
    look_at_cell(0, y + 3)
    for class in army_in_battle():gmatch("%d+") do
        local card = "UIFormDeployUnits/#Card" .. class
        if sees(card) and hindrance(card) == "" then
            tap(card)
            settle(2) -- A touch counts as one on a form until a frame has passed without any.
            tap_cell(0, y)
            wait_for_battle("running")
            return class
        end
    end
    error("no card shows", 2)
end

-- It gives up a shield that is in the way.
local function attack_by(button)
    tap(button, 20)
    wait_until("the question of the shield, or the battle", function()
        return sees("UIFormMessageBox") or battle_stage() == "ready"
    end)
    if sees("UIFormMessageBox") then tap("UIFormMessageBox/#Yes") end
    wait_for_battle("ready")
end
function take_revenge() attack_by("UIFormScanAndHistory/#RevengeButton") end -- in the open battle log
function look_for_opponent() attack_by("UIFormBuilderBattleScanButton/Button") end

function wait_for_checker()
    wait_until_sent()
    wait_until("the checker's verdict", function()
        ask_for_raids()
        while raids_waiting() < 0 do coroutine.yield() end
        if raids_waiting() == 0 then return true end
        rest(0.1)
    end, 120)
end

function be_attacked(wish)
    tell_server("/practice/attack", wish or "{}")
    wait_until("the server's consent", is_told)
    wait_for_checker()
end

-- What happened meanwhile is fought while he waits for his base, in our time.
function stay_away(seconds)
    tell_and_wait("/practice/absence", tostring(seconds))
    set_speed(1)
    restart()
    set_speed(20)
end

-- The deck stays closed while the battle on the screen catches up with the one that is fought.
function send_emoticon(name)
    local emoticon = "UIFormEmoticons/#" .. name
    for _ = 1, 10 do
        tap("UIFormEmoticons/#PopupButton")
        settle(30)
        if hindrance(emoticon) == "" then return tap(emoticon) end
    end
    error("the emoticons do not show", 2)
end

function watch_replay(id, speed)
    command("replay", 0, { replay_id = id })
    wait_for_battle("running")
    set_battle_speed(speed)
    wait_for_battle("over", 300)
    pass(1)
end

function expect_log(what, wanted)
    local found, place = battle_log(), 1
    if found == wanted then return end
    while found:byte(place) == wanted:byte(place) do place = place + 1 end
    local from = math.max(place - 60, 1)
    expect(what, found:sub(from, place + 80), wanted:sub(from, place + 80))
end

-- Ruins stay until the player leaves, and so does what was there before. All other effects of a battle go back to their
-- pools, and no sound goes on.
function expect_quiet_battlefield(before)
    local known, left = {}
    for name in before:gmatch("%S+") do known[name] = true end
    wait_until("the last effect of the battle", function()
        left = {}
        for name in effects_in_use():gmatch("%S+") do
            if not known[name] and not name:find("destroy") then table.insert(left, name) end
        end
        return #left == 0
    end, 60)
    wait_until("silence", function()
        rest(0.1)
        return sounds_in_use() == 0
    end, 60)
end
