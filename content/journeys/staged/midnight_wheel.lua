-- situation: settled
-- The prizes of the wheel of fortune come back on Sunday at midnight, while it turns. He gets the one on which it stops, and
-- has taken none of the new ones.
-- cannot bear anything: he turns it at a certain second
local function wait_until_left(seconds) -- of the week, which begins on a Monday
    local week, first_monday = 7 * 86400, 4 * 86400
    let_pass(week - (now() - first_monday) % week - seconds)
    while is_passing() do coroutine.yield() end
end
local function stat(name) return world("roulette|1", "stats", name) end

wait_for_map()
wait_until_left(60)
tap("UIFormRouletteButtons/#Roulette")
wait_for_object("UIFormRoulette/#Spin")
settle()
set_speed(1)
wait_until_left(2)
local rounds, uranium = stat("resets"), world("user", "resources", "uranium")
tap("UIFormRoulette/#Spin")
wait_for_object("UIFormMessages/=You have won! Uranium: 1 000")
expect("his uranium", world("user", "resources", "uranium"), uranium + 1000)
expect("the rounds of the wheel", stat("resets"), rounds + 1)
expect("his spins in the new one", stat("spins"), 0)
wait_until_sent()
