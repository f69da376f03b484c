-- situation: camp
-- cannot bear cuts: who connects last takes the game over
wait_for_home()
listen()
while world("map", "2", "x") < -4 do
    command("move", 2, { x = world("map", "2", "x") + 1, y = 12 })
    wait_until_sent()
    rest(0.1)
end
expect("that the other device came back", hears("leave"), false)
