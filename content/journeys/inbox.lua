-- situation: camp
-- The inbox's window: a message's button gives what it offers.
-- cannot bear letters: it counts its messages
wait_for_map()
local count = messages() -- The raiders on an asteroid may have theirs.
tap("UIFormInboxButton/#Button")
wait_for_object("UIFormMVVMInbox")
pass(3)
tap("UIFormMVVMInbox/=Collect")
pass(3)
expect("messages that are left", messages(), count - 1)
wait_until_sent()
