-- situation: outpost
-- On Sunday at midnight the events get other dates. A battle that runs by then ends as on any other day, and what it has won
-- counts, also for the pass of the week in which it began. A replay ends, too. The new week's events come when he is at home
-- with nothing open.
-- cannot bear anything: he does all this at a certain minute
local function left() -- of the week, which begins on a Monday
    local week, first_monday = 7 * 86400, 4 * 86400
    return week - (now() - first_monday) % week
end
local function pass_begins() return tonumber(rule("micro_passes", 1, "from")) end
local function owned(resource) return world("user", "resources", resource) end
local function wait_until_left(seconds)
    while left() > seconds do
        let_pass(math.min(left() - seconds, 200))
        while is_passing() do coroutine.yield() end
        clear_view()
        tap_at(1, 1) -- Whoever does nothing for long must start again.
    end
end

-- `go_on` ends with him at home.
local function do_over_midnight(begin, go_on)
    begin()
    local before, last_week = session(), pass_begins()
    wait_until("Monday", function() return left() > 3 * 86400 end)
    rest(3) -- The server reads the new dates in our time.
    wait_until("a save that tells of them", is_sent)
    expect("the session", session(), before)
    go_on()
    wait_until("the events of the new week", function() return pass_begins() == last_week + 7 * 86400 end)
    wait_for_map()
end

wait_for_map()
tell_and_wait("/practice/calendar", "") -- The weeks go by, too.
wait_until_left(40)
local units, bounty = units_owned(), owned("bounty")
do_over_midnight(function()
    scan("Kestrel")
    deploy_army(-22)
end, function()
    expect("whether he still fights", battle_stage() ~= "none", true)
    finish_battle()
    expect("whether he has won", tonumber(battle_outcome():match("%d+")) > 0, true)
    expect("whether it has filled his pass", owned("bounty") > bounty, true)
    go_home()
end)
expect("whether his army has fallen", units_owned() < units, true)
wait_until_sent()
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")

be_away(left() - 900)
wait_until_left(10)
do_over_midnight(function()
    command("replay", 0, { replay_id = tonumber(last_raid("id")) })
    wait_for_battle("running")
end, function()
    wait_for_battle("over", 300)
    go_home()
end)
