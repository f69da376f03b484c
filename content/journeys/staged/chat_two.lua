-- situation: camp
wait_for_home()
listen()
while not hears("hello two") do
    say("hello one")
    rest(0.2)
end
say("hello one")
wait_until("the other's unit", function() return hears("unit 101") end)
expect("the donor", who_said("unit 101"), who_said("hello two"))
donate(who_said("hello two"), 401)
wait_until("thanks", function() return hears("thank you") end)
