-- situation: outpost
-- On Sunday at midnight the events get other dates. A battle that runs by then ends as on any other day, and what it has won
-- counts; the new week's events come when he is at home with nothing open.
-- cannot bear anything: he fights at a certain minute
local function left() -- of the week, which begins on a Monday
    local week, first_monday = 7 * 86400, 4 * 86400
    return week - (now() - first_monday) % week
end
local function pass_begins() return tonumber(rule("micro_passes", 1, "from")) end

wait_for_map()
tell_and_wait("/practice/calendar", "") -- The weeks go by, too.
let_pass(left() - 40)
while is_passing() do coroutine.yield() end
scan("Kestrel")
local before, last_week, units = session(), pass_begins(), units_owned()
deploy_army(-22)
wait_until("Monday", function() return left() > 3 * 86400 end)
rest(3) -- The server reads the new dates in our time.
wait_until("a save that tells of them", is_sent)
expect("whether he still fights", battle_stage() ~= "none", true)
finish_battle()
expect("whether he has won", tonumber(battle_outcome():match("%d+")) > 0, true)
expect("the session", session(), before)
go_home()
wait_until("the events of the new week", function() return pass_begins() == last_week + 7 * 86400 end)
wait_for_map()
expect("whether his army has fallen", units_owned() < units, true)
wait_until_sent()
wait_for_checker()
expect("the verdict", last_raid("is_checked"), "True")
