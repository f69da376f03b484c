-- situation: camp
-- chat_two.lua plays the other one. They come at different moments, so each greets until he is heard.
wait_for_home()
listen()
while not hears("hello one") do
    say("hello two")
    rest(0.2)
end
say("hello two")
donate(who_said("hello one"), 101)
wait_until("the other's unit", function() return hears("unit 401") end)
expect("the donor", who_said("unit 401"), who_said("hello one"))
say("thank you")
wait_until("the own word", function() return hears("thank you") end)

-- To all players he writes what the other one does not like.
wait_for_map()
tap("UIFormChatButton")
wait_for_object("UIFormChat/#GlobalChatSwitchButton")
settle()
tap("UIFormChat/#GlobalChatSwitchButton")
tap("UIFormChat/#input")
type_text("You all fly like rocks")
tap("UIFormChat/#ChatMessageSendButton")
wait_for_object("UIFormChat/=You all fly like rocks")
