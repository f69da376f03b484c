-- situation: camp
-- He changes the account before he has heard what his Command Centre brings. Nobody else is told of it.
-- cannot bear work: it may bring the other one news of his own
-- cannot bear levels: they are news, too
wait_for_map()
command("upgrade_by_itself", 0, { building = 1, seconds = 600 })
wait_until_sent()
tell_and_wait("/practice/clock", "900")
restart()
play_as("second")
for _ = 1, 60 do
    expect("whether he hears of another's buildings", sees("UIFormOpenObjectEffect"), false)
    pass(0.5)
end
