-- A busy world: with `--busy SEED` it moves by itself while a journey plays. The seed alone says what happens when, in
-- seconds of the game. A journey may say what it can't bear, and why: "-- cannot bear attacks: it counts them".

local chance = busy_seed()
local function roll(most) -- from 1 on. The journey's own chance stays as it is.
    chance = (chance * 1103515245 + 12345) % 2147483648
    return chance // 65536 % most + 1
end

-- The world works only on what the journey does not.
local in_use = {}
function use_object(id) in_use[id] = true end

local function try(command, parameters) return run_command(command, 0, parameters) == "" end

-- It tries the command on one object after the other, from a random one on, and gives the id of that which took it.
local function order_for_any(command, is_meant)
    local count = new_id() - 1
    local first = roll(count)
    for place = first, first + count - 1 do
        local id = place % count + 1
        if read_world("map", tostring(id), "code") > 0 and is_meant(id) and
            try(command, { building = id, seconds = 2 + roll(10) }) then return id end
    end
end

-- Who is still learning the game has nothing but what his lessons give him.
local function has_learnt() return read_world("user", "tutor", "completed") == 1 end
local function is_at_home() return state() == "Builder" and is_map_loaded() and has_root_tool() and has_learnt() end
local function is_free(id) return not in_use[id] end
local function is_any() return true end
local function at_home(command, is_meant)
    return function()
        local id = is_at_home() and order_for_any(command, is_meant)
        return id and read_world("map", tostring(id), "code")
    end
end
local function for_player(command)
    return function() return is_at_home() and try(command, {}) end
end
local function by_server(path, text)
    return function() return has_learnt() and (let_happen("/practice/" .. path, text or "") or true) end
end

-- Each gives what it has moved, or nothing when there was nothing to move. What is rare in a player's day rests for some
-- seconds before it comes again.
local moves = {
    { "work", "an upgrade begins", at_home("upgrade_by_itself", is_free) },
    { "research", "a research begins", at_home("research_by_itself", is_free) },
    { "orders", "an order begins", at_home("order_by_itself", is_free) },
    { "hurry", "work ends", at_home("end_work", is_any) },
    { "levels", "a level is reached", for_player("reach_next_level"), 60 },
    { "freighters", "a freighter lands", at_home("land_freighter", is_any) },
    { "offers", "offers end", for_player("end_offers"), 60 },
    { "seasons", "the season ends", for_player("end_season"), 120 },
    { "chat", "a mate speaks", by_server("chat") },
    { "letters", "a letter comes", by_server("letter"), 30 },
    { "gifts", "a mate gives a unit", by_server("gift") },
    { "attacks", "the base is attacked", by_server("attack", "{}"), 120 },
    { "cuts", "the connection drops", function()
        announce_bad_line()
        return by_server("cut")()
    end, 30 }
}

-- What may come over everything else, and the button with which a player sends it away, if it has one. Who plays at
-- random takes it as it comes.
local uninvited = { "NewLevel/#Take", "UIFormOpenObjectEffect/#Next", "UIFormLastAttacks/#Ok",
                    "UIFormPassSeasonStarted/#Close", "OrvantaPassNewLevel/#Take", "DeduvaReceivedEffect" }
takes_all_as_it_comes = false
is_interrupted = busy_seed() ~= 0 -- A journey of many days says so, too.

-- A journey that reads one of them closes it by itself.
function leave_open(form)
    for place = #uninvited, 1, -1 do
        if uninvited[place]:find(form, 1, true) then table.remove(uninvited, place) end
    end
end

local function find_uninvited(wanted)
    if not is_interrupted or takes_all_as_it_comes then return end
    for _, name in ipairs(uninvited) do
        if sees(name) and not (wanted and wanted:find(name:match("%w+"), 1, true)) then
            return name:find("/") and touch_of(name) or { hindrance = "it passes by itself" }, name
        end
    end
end

-- He leaves alone what he waits for. false: nothing came, or it does not take a tap yet
function close_what_came_uninvited(wanted)
    local touch, name = find_uninvited(wanted)
    if not touch or touch.hindrance ~= "" then return false end
    log_tap(name .. ", uninvited")
    tap_at(touch.x, touch.y)
    for _ = 1, 60 do -- It fades, and a second tap would go through it.
        if not sees(name) then break end
        coroutine.yield()
    end
    settle(5) -- The map takes the next touch for one on a form until a frame has passed without any.
    return true
end

-- To look for all of them takes as long as a frame. Who waits does it now and then.
local waits = 0
function close_while_waiting(wanted)
    waits = (waits + 1) % 5
    return waits == 0 and close_what_came_uninvited(wanted)
end

function lies_under_uninvited(hindrance)
    if not is_interrupted or takes_all_as_it_comes then return false end
    local cover = hindrance:match("covered by (%w+)")
    for _, name in ipairs(uninvited) do
        if cover and cover == name:match("%w+") then return true end
    end
    return false
end

-- What comes between a finger's touch and its end takes the tap, and he taps again. `find_hindrance` tells what covers
-- the place now.
function was_tap_lost(find_hindrance)
    local hindrance, coins = find_hindrance(), "DeduvaReceivedEffect" -- These fly in a world that stands still, too.
    if not takes_all_as_it_comes and hindrance:find("covered by " .. coins, 1, true) then
        wait_until_closed(coins)
    elseif not lies_under_uninvited(hindrance) then
        return false
    end
    clear_view()
    settle(5)
    return find_hindrance() == ""
end

-- For gestures that don't wait until they reach something
function clear_view(wanted)
    local is_late = deadline(5)
    while find_uninvited(wanted) and not is_late() do
        if not close_what_came_uninvited(wanted) then coroutine.yield() end
    end
end

function cannot_bear(kind)
    return journey_text():find("-- cannot bear " .. kind .. ": ", 1, true) or
        journey_text():find("-- cannot bear anything: ", 1, true)
end

local function leave_out_what_is_not_borne()
    for kind in journey_text():gmatch("%-%- cannot bear (%a+): ") do
        if kind == "reopening" then goto next end -- reopening.lua asks for that.
        local count = #moves
        for place = count, 1, -1 do
            if moves[place][1] == kind or kind == "anything" then table.remove(moves, place) end
        end
        if #moves == count then error("a busy world knows no " .. kind, 0) end
        ::next::
    end
end

-- What a player could have tapped when the journey failed
function tell_screen()
    local names, known = {}, {}
    for _, control in ipairs(busy_seed() ~= 0 and reachable() or {}) do
        local form = control.path:match("UIForm%w+") or control.path
        if not known[form] then table.insert(names, form) end
        known[form] = true
    end
    if #names > 0 then log("on the screen: " .. table.concat(names, ", ")) end
end

local time, due, has_begun = 0, 0, false
function log_tap(name)
    if busy_seed() ~= 0 then log(("tapped: %.1f s, %s"):format(time, name)) end
end

-- What may happen below an open window, all at once. The course of the busy world stays as it was.
local below_windows = { work = true, research = true, orders = true, freighters = true, gifts = true }
function stir_world() -- whether the player is at home, and something can happen there
    if not has_begun or not is_at_home() then return false end
    local course = chance
    for _, move in ipairs(moves) do
        local moved = below_windows[move[1]] and move[3]()
        if moved then log(("stirred: %.1f s, %s"):format(time, move[2])) end
    end
    chance = course
    return true
end

function move_world()
    if busy_seed() == 0 or world_stands_still() then return end
    if not has_begun then
        if not is_home() or session() == "" then return end
        leave_out_what_is_not_borne()
        has_begun = true
    end
    time = time + math.min(last_frame(), 0.1) -- A leap of the clock is one step.
    if time < due or #moves == 0 then return end
    due = time + 1 + roll(60) / 10
    local untried = table.move(moves, 1, #moves, 1, {})
    while #untried > 0 do
        local move = table.remove(untried, roll(#untried))
        local moved = time >= (move.next or 0) and move[3]()
        if moved then
            move.next = time + (move[4] or 0)
            return log(("moved: %.1f s, %s%s"):format(time, move[2], moved == true and "" or " (" .. moved .. ")"))
        end
    end
end
