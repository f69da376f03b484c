-- In a busy world a player closes each kind of window once, after something has happened below it, and opens it again.
-- It must say what it said before, word for word: no window may be older than the world. Only what runs by the clock may
-- differ. A journey that can't do without its first window says so, with the reason:
-- "-- cannot bear reopening: the outcome is announced each time".

local a_second = 30 -- frames
local tapped -- what has been touched last: its name, and the windows that were open by then
local is_comparing, known = false, {}

-- The bar of a selected building comes and goes with them.
function windows() return (open_windows():gsub("/UIFormSelectedObject", "")) end

function remember_tap(name, below)
    tapped = not is_comparing and below and { name = name, below = below } or nil
end
function open_again_by(act)
    if tapped then tapped.act = act end
end
for _, touch in ipairs({ "press_at", "turn_wheel", "press_back_key", "type_text" }) do
    local act = _G[touch]
    _G[touch] = function(...)
        tapped = nil
        return act(...)
    end
end

function world_stands_still() return is_comparing end

-- Work that ends would change what a window has to say, and what the journey has counted on.
local function is_calm(seconds)
    if not is_sent() then return false end
    for id = 1, new_id() - 1 do
        local due = read_world("map", tostring(id), "at")
        if due > 0 and due <= now() + seconds then return false end
    end
    return true
end

-- All that each place of the window says within some seconds, "" where it says nothing for a while
local function read_window()
    settle(2 * a_second) -- It fades in, and asks the server for the rest.
    local said = {}
    for sample = 1, 6 do
        local words = words_of_window()
        for place in pairs(words) do said[place] = said[place] or { [""] = sample > 1 or nil } end
        for place, all in pairs(said) do all[words[place] or ""] = true end
        settle(a_second // 2)
    end
    return said
end

local function listed(all)
    local found = {}
    for words in pairs(all) do table.insert(found, '"' .. words .. '"') end
    table.sort(found)
    return table.concat(found, ", "), #found
end

-- "9h 59m ago" has become "10h ago" a little later, and "just now" "1m ago".
local function without_time(words)
    local seconds, units = nil, { d = 86400, h = 3600, m = 60, s = 1 }
    local rest = words:gsub("just now", "0s ago"):gsub("(%d+)([dhms])%f[%A]%s*", function(count, unit)
        seconds = (seconds or 0) + count * units[unit]
        return ""
    end)
    return rest, seconds
end

local function says_again(all, words)
    local rest, seconds = without_time(words)
    for other in pairs(all) do
        local other_rest, other_seconds = without_time(other)
        local is_later = seconds and other_seconds and math.abs(other_seconds - seconds) <= 120
        if other == words or other_rest == rest and is_later then return true end
    end
    return false
end

-- What ran before says many things. The rest has to say one of them again.
local function differences(before, after)
    local found, nothing = {}, { [""] = true }
    local function compare(place)
        local old, new = before[place] or nothing, after[place] or nothing
        local words, count = listed(old)
        if count > 1 or says_again(new, next(old)) then return end
        table.insert(found, ("%s said %s, and says %s"):format(place, words, (listed(new))))
    end
    for place in pairs(before) do compare(place) end
    for place in pairs(after) do
        if not before[place] then compare(place) end
    end
    table.sort(found)
    return found
end

local function close_window(open, wanted)
    for _ = 1, 2 do -- The first may only leave its line of text.
        if windows() == open then go_back() end
        settle(a_second)
    end
    if windows() == open then return false end -- It can't be closed so.
    local is_late = deadline(30)
    while windows() ~= wanted and not is_late() do -- What is new has waited for that.
        if not close_what_came_uninvited() then coroutine.yield() end
        if windows() == wanted then settle(a_second) end
    end
    if windows() == wanted then return true end
    error(("the back key leads from %s to %s and not to %s"):format(open, windows(), wanted), 0)
end

local function open_again(opener, open)
    for _ = 1, 5 do
        if opener.act then opener.act() else tap(opener.name) end
        local is_late = deadline(3)
        while windows() ~= open and not is_late() do coroutine.yield() end
        settle(a_second)
        if windows() == open then return end
        while close_what_came_uninvited() do settle(a_second) end -- What comes just then sends it away.
    end
    error(open .. " can't be opened a second time", 0)
end

local function reopen(opener, open)
    local before, world_then = read_window(), state_of_world()
    if windows() ~= open or not close_window(open, opener.below) then return end
    open_again(opener, open)
    local after = read_window()
    if state_of_world() ~= world_then then return end -- What has waited for the window's end may change it.
    log("reopened: " .. open)
    local found = differences(before, after)
    if #found > 0 then error("a window has grown stale: " .. table.concat(found, "; "), 0) end
end

-- Comes before each touch, when the latest one has opened a window.
function reopen_window()
    local opener = tapped
    tapped = nil
    if not opener or cannot_bear("reopening") then return end
    local open = windows()
    local opened = open:sub(1, #opener.below) == opener.below and open:sub(#opener.below + 1) or ""
    if known[open] or not opened:find("^/%w+$") then return end
    -- A question is asked once, news comes by itself, and the debug menu closes with each choice.
    local is_passing = opened:find("UIFormMessage") or opened:find("Effect") or opened:find("UIFormLastAttacks")
    if is_passing or opener.name:find("UIFormDebugPanel") or not is_calm(40) then return end
    if not stir_world() then return end
    is_comparing, known[open] = true, true
    local is_late = deadline(20)
    while not is_calm(15) and not is_late() do coroutine.yield() end
    if not is_late() and windows() == open then reopen(opener, open) end
    is_comparing = false
end
