-- The server says odd things. The game has to begin with them, show its map and carry out a command.

local function comes(condition)
    local is_late = deadline(120) -- The game itself tells of a silence after 60 of its seconds.
    while not condition() do
        if is_late() then return false end
        coroutine.yield()
    end
    return true
end

local function is_lost() return text_of("UIFormPopup/#Title"):lower() == "network error" end

local function reason()
    return is_lost() and "told that the connection is lost" or "nothing happens; the game is " .. state()
end

-- Each gives what went wrong, or "".
local function give_command()
    round = (round or 0) + 1
    local problem = run_command("save_val_to_model", 0, { obj = "journey", name = "round", val = round })
    if problem ~= "" then return "refused " .. problem end
    if not comes(is_sent) then return "no answer to a command" end
    if world("client_values", "journey", "round") ~= round then return "a command is lost" end
    return ""
end

local function is_home_ready() return is_map_loaded() and has_root_tool() end

local function begin_at_home(begin)
    local has_left, frames = false, 0
    begin()
    comes(function() -- What differs in its rules would begin another session at once.
        has_left = has_left or not is_home_ready()
        frames = has_left and is_home_ready() and frames + 1 or 0
        return frames > 3 or is_lost()
    end)
    return frames > 3 and give_command() or reason()
end

-- Other rules may begin a new session first, which ends at home.
local function leads_away(command, parameters, is_there)
    for _ = 1, 2 do
        run_command(command, 0, parameters)
        local frames = 0
        comes(function()
            frames = is_sent() and is_home_ready() and state() == "Builder" and frames + 1 or 0
            return frames > 100 or is_there() or is_lost()
        end)
        if is_there() then return "" end
    end
    return reason()
end

local function visit()
    return leads_away("visit", { visit_name = "Kestrel" },
                      function() return sees("UIFormVisit/#AsteroidMapButton") end)
end

local function watch_attack()
    local problem = leads_away("replay", { replay_id = tonumber(last_raid("id")) },
                               function() return battle_stage() == "running" end)
    if problem ~= "" then return problem end
    set_battle_speed(20)
    return comes(function() return battle_stage() == "over" end) and "" or "the replay does not end"
end

-- The server is sound again. What the player is told of has to lead home.
local function come_home()
    local function go_on()
        tap("UIFormPopup/#Bottom")
        comes(function() return not is_lost() end)
    end
    expect("a start afterwards", begin_at_home(is_lost() and go_on or begin_restart), "")
end

-- The news may have ended the session.
local function hear_news()
    rest(0.2)
    comes(function() return is_lost() or is_home_ready() and session() ~= "" end)
    return is_lost() and reason() or give_command()
end

local ways = { visit = visit, battle = watch_attack, news = hear_news }
local function try(kind) return ways[kind] and ways[kind]() or begin_at_home(begin_restart) end

local function prepare(kind)
    announce("") -- The game logs what it leaves out.
    wait_for_map()
    if kind == "battle" then
        be_attacked()
        restart()
        wait_for_checker()
    end
    expect("a start without oddity", try(kind), "")
end

function list_oddities()
    wait_for_map()
    -- Nobody leaves home before the end of the first lessons.
    local kinds = { "visit", "battle", "home", "configuration", "news" }
    if world("user", "tutor", "completed") == 0 then kinds = { "home", "configuration", "news" } end
    for _, kind in ipairs(kinds) do
        prepare(kind)
        ask_server("/practice/odd/" .. kind)
        wait_until("the list", function() return server_says() ~= "" end)
        tell(server_says())
        if ways[kind] then restart() end
    end
end

-- Each group of names is odd at once.
function meet_oddities(groups)
    local kind = groups[1]:match("^%a+")
    prepare(kind)
    if ways[kind] then restart() end
    tell("begun")
    for _, names in ipairs(groups) do
        tell_and_wait(kind == "news" and "/practice/odd_news" or "/practice/odd", names)
        local problem = try(kind)
        tell_and_wait("/practice/odd", "")
        -- What is tried alone may spoil the session: the server refuses the next one with its token.
        if problem ~= "" or ways[kind] or not names:find("\n") then come_home() end
        tell("tried " .. problem)
    end
end

-- The program has never seen rules before: it can begin, or the player is told.
function begin_with_oddities()
    announce("")
    if not comes(function() return is_home_ready() or is_lost() end) then error(reason(), 0) end
    tell_and_wait("/practice/odd", "")
    come_home()
end
