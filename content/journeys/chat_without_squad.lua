-- situation: outpost
-- A player without a squad sees what all write, and is told to join one when he wants to answer.
wait_for_map()
tap("UIFormChatButton")
wait_for_object("UIFormChat/#input")
settle()
tap("UIFormChat/#CloseButton")
settle()
open_older_inbox()
wait_for_object("UIFormInbox/#FullScreen")
pass(1)
tap("UIFormInbox/#FullScreen")
wait_for_object("UIFormChat/#input")
pass(1)
tap("UIFormChat/#input")
wait_for_object("UIFormMessages/=Join a squad to chat here")

-- The tournament's button is grey for him, and he reads why.
restart()
wait_for_map()
tap("UIFormRanksButton/#Button")
wait_until("he reads why", function()
    return text_of("UIFormTop/#SquadEventRegisterHindrance") == "Join a squad to take part"
end, 10)
