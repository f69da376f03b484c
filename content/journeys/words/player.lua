-- The words of a journey; README.md explains them. A step that has to wait gives the frame back to the game.
local body

function journey(steps)
    body = coroutine.create(steps)
end

function step()
    local fine, problem = coroutine.resume(body)
    if not fine then error(problem, 0) end
    return coroutine.status(body) ~= "dead"
end

function wait_until(what, condition, limit)
    local till = seconds() + (limit or 30)
    while not condition() do
        if seconds() > till then error(what .. " did not come; the game is " .. state(), 2) end
        coroutine.yield()
    end
end

function world(section, object, key) return read_world(section, tostring(object), tostring(key)) end

function pass(time)
    tell_server("/practice/clock", tostring(time))
    let_pass(time)
    while is_passing() do coroutine.yield() end
end

function rest(time) -- for other programs: seconds of ours
    local till = seconds() + time
    while seconds() < till do coroutine.yield() end
end

function wait_for_home() wait_until("the home base", is_home) end
function wait_for_map() wait_until("the map with all that it shows", is_map_loaded) end
function wait_for_object(name) wait_until("\"" .. name .. "\"", function() return sees(name) end) end
function wait_until_sent() wait_until("the server's answer", is_sent, 60) end

function tap(name)
    wait_for_object(name)
    press(name)
    coroutine.yield()
    release(name)
    coroutine.yield()
end

function tap_at(x, y)
    press_at(x, y)
    coroutine.yield()
    release_at(x, y)
    coroutine.yield()
end

function drag(x1, y1, x2, y2)
    press_at(x1, y1)
    for part = 1, 10 do
        coroutine.yield()
        move_to(x1 + (x2 - x1) * part / 10, y1 + (y2 - y1) * part / 10)
    end
    release_at(x2, y2)
    coroutine.yield()
end

-- The number of the map object, or 0 for what needs none.
function command(name, object, parameters)
    local problem = run_command(name, object or 0, parameters or {})
    if problem ~= "" then error(name .. " is refused: " .. problem, 2) end
    coroutine.yield()
end

-- A new session, with its world. `meanwhile` happens as soon as the old one is left.
local function renew(begin, value, meanwhile)
    local before = session()
    begin(value)
    if meanwhile then meanwhile() end
    local frames = 0
    wait_until("a new session", function()
        local is_new = is_home() and session() ~= "" and session() ~= before
        frames = is_new and frames + 1 or 0
        return frames > 3 -- what differs in its rules would begin another one at once
    end)
end
function restart() renew(begin_restart) end
function play_as(uid, meanwhile) renew(begin_as, uid, meanwhile) end
function open_link(link) renew(open, link) end
function speak(locale) renew(begin_in, locale) end

function expect(what, found, wanted)
    if found ~= wanted then error(what .. " is " .. tostring(found) .. " and not " .. tostring(wanted), 2) end
end

local function tell_and_wait(address, text)
    tell_server(address, text)
    wait_until("the server's consent", is_told)
end
function faults(list) tell_and_wait("/practice/faults", list) end
function popups(list) tell_and_wait("/practice/popups", list) end
