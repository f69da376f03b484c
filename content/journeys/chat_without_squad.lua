-- situation: outpost
-- A player without a squad sees what all write, and is told to join one when he wants to answer.
open_older_inbox()
wait_for_object("UIFormInbox/#FullScreen")
pass(1)
tap("UIFormInbox/#FullScreen")
wait_for_object("UIFormChat/#input")
pass(1)
tap("UIFormChat/#input")
wait_for_object("UIFormMessages/=Join a squad to chat here")
