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

local function is_free(id) return not in_use[id] end
local function is_any() return true end
local function at_home(command, is_meant)
    return function()
        if state() ~= "Builder" or not is_map_loaded() or not has_root_tool() then return end
        local id = order_for_any(command, is_meant)
        return id and read_world("map", tostring(id), "code")
    end
end
local function for_player(command)
    return function() return state() == "Builder" and is_map_loaded() and has_root_tool() and try(command, {}) end
end
local function by_server(path, text)
    return function() return let_happen("/practice/" .. path, text or "") or true end
end

-- Each gives what it has moved, or nothing when there was nothing to move.
local moves = {
    { "work", "an upgrade begins", at_home("upgrade_by_itself", is_free) },
    { "work", "a research begins", at_home("research_by_itself", is_free) },
    { "work", "an order begins", at_home("order_by_itself", is_free) },
    { "hurry", "work ends", at_home("end_work", is_any) },
    { "levels", "a level is reached", for_player("reach_next_level") },
    { "freighters", "a freighter lands", at_home("land_freighter", is_any) },
    { "offers", "offers end", for_player("end_offers") },
    { "seasons", "the season ends", for_player("end_season") },
    { "chat", "a mate speaks", by_server("chat") },
    { "letters", "a letter comes", by_server("letter") },
    { "gifts", "a mate gives a unit", by_server("gift") },
    { "attacks", "the base is attacked", by_server("attack", "{}") },
    { "cuts", "the connection drops", function()
        announce_bad_line()
        return by_server("cut")()
    end }
}

-- What may come over everything else, and the button with which a player sends it away
local uninvited = { "NewLevel/#Take", "UIFormOpenObjectEffect/#Next", "UIFormLastAttacks/#Ok",
                    "UIFormPassSeasonStarted/#Close" }
function close_what_came_uninvited()
    if busy_seed() == 0 then return false end
    for _, name in ipairs(uninvited) do
        local touch = sees(name) and touch_of(name)
        if touch and touch.hindrance == "" then
            tap_at(touch.x, touch.y)
            return true
        end
    end
    return false
end

local function leave_out_what_is_not_borne()
    for kind in journey_text():gmatch("%-%- cannot bear (%a+): ") do
        local count = #moves
        for place = count, 1, -1 do
            if moves[place][1] == kind or kind == "anything" then table.remove(moves, place) end
        end
        if #moves == count then error("a busy world knows no " .. kind, 0) end
    end
end

local time, due, has_begun = 0, 0, false
function move_world()
    if busy_seed() == 0 then return end
    if not has_begun then
        if not is_home() or session() == "" then return end
        leave_out_what_is_not_borne()
        has_begun = true
    end
    time = time + math.min(last_frame(), 0.1) -- A leap of the clock is one step.
    if time < due or #moves == 0 then return end
    due = time + 1 + roll(60) / 10
    local first = roll(#moves)
    for place = first, first + #moves - 1 do
        local move = moves[place % #moves + 1]
        local moved = move[3]()
        if moved then
            return note_move(("%.1f s, %s%s"):format(time, move[2], moved == true and "" or " (" .. moved .. ")"))
        end
    end
end
