-- The server says one odd value after the other. The game has to begin with each, show its map and carry out a command.

local own_command = "save_val_to_model"
local own_rules = "configuration/actions/actions/global/-1/"

-- What the attempt itself needs: its command, what that writes, and who plays for the server, which checks it.
local function is_needed_here(oddity)
    local place = oddity:match("^%S+")
    local leads_to_rules = place:find("^configuration/actions") and own_rules:find(place .. "/", 1, true)
    return leads_to_rules or place:find(own_command, 1, true) or place:find("/client_values$") or
        place:find("/uid_token$") or place:find("/session_id$")
end

local function said(path)
    ask_server(path)
    wait_until("the server's answer", function() return server_says() ~= "" end)
    return server_says()
end

local function comes(condition)
    local limit = seconds() + patience
    while not condition() do
        if seconds() > limit then return false end
        coroutine.yield()
    end
    return true
end

-- Each answers with what went wrong, or "".
local function begin_at_home()
    local before, frames = session(), 0
    begin_restart()
    local came = comes(function() -- What differs in its rules would begin another session at once.
        local is_new = is_map_loaded() and has_root_tool() and session() ~= "" and session() ~= before
        frames = is_new and frames + 1 or 0
        return frames > 3
    end)
    if not came then return "no base; the game is " .. state() end
    round = (round or 0) + 1
    local problem = run_command(own_command, 0, { obj = "journey", name = "round", val = round })
    if problem ~= "" then return "a command is refused: " .. problem end
    if not comes(is_sent) then return "no answer to a command" end
    if world("client_values", "journey", "round") ~= round then return "a command is lost" end
    return ""
end

-- Other rules may begin a new session first, which ends at home.
local function leads_away(command, parameters, is_there)
    for _ = 1, 2 do
        local before = session()
        run_command(command, 0, parameters)
        local function is_home_again() return session() ~= "" and session() ~= before and is_map_loaded() end
        comes(function() return is_there() or is_home_again() end)
        if is_there() then return true end
    end
end

local function visit()
    local function is_there() return sees("UIFormVisit/#AsteroidMapButton") end
    return leads_away("visit", { visit_name = "Kestrel" }, is_there) and "" or "no visit; the game is " .. state()
end

local function watch_attack()
    local function is_there() return battle_stage() == "running" end
    if not leads_away("replay", { replay_id = attack }, is_there) then return "no replay; the game is " .. state() end
    set_battle_speed(20)
    return comes(function() return battle_stage() == "over" end) and "" or "the replay does not end"
end

local ways = { home = begin_at_home, configuration = begin_at_home, visit = visit, battle = watch_attack }

-- Without these no game can begin. The player has to hear so.
local needed = { "^%a+/world %a+$", "^%a+/system %a+$", "/request_num %a+$", "^visit/visit_world %a+$",
                 "^battle/opponent %a+$" }


local function is_told(oddity)
    for _, words in ipairs(needed) do
        if oddity:find(words) then return comes(function() return sees("UIFormPopup") end) end
    end
    return false
end

-- `every` makes a sample that is always the same, and `part` of `parts` is what this game tries of it.
function meet_oddities(kind, every, first, parts)
    announce("") -- The game logs what it leaves out.
    patience = 60
    wait_for_map()
    if kind == "battle" then
        be_attacked()
        restart()
        wait_for_checker()
        attack = tonumber(last_raid("id"))
    end
    local try = ways[kind]
    expect("a start without oddity", try(), "")
    for number = first, math.huge, parts do
        local oddity = said("/practice/odd/" .. kind .. "/" .. every .. "/" .. number)
        if oddity == "end" then break end
        if is_needed_here(oddity) then goto next end
        tell(number .. " " .. oddity)
        local problem = try()
        if problem ~= "" and not is_told(oddity) then tell("FAILED " .. oddity .. ": " .. problem) end
        said("/practice/odd/" .. kind .. "/" .. every .. "/0")
        if (problem ~= "" or kind == "battle") and begin_at_home() ~= "" then error("the game does not come home any more", 0) end
        ::next::
    end
end
