-- situation: outpost
-- A player writes to support; his words, the log and a picture of the screen arrive there.
wait_for_map()
pass(3)
wait_until_sent()
ask_support()
wait_for_object("UIFormCustomSupport")
rest(0.5)
tap("UIFormCustomSupport/#MailAddressInput")
pass(0.5)
type_text("nemo@example.com")
pass(0.5)
tap("UIFormCustomSupport/#DescriptionInput")
pass(0.5)
type_text("The reactor hums.")
pass(0.5)
picture("support")
tap("UIFormCustomSupport/#ApplyButton")
wait_until("the request", function()
    ask_server("/practice/outside")
    rest(0.3)
    return server_says():find("nemo@example.com", 1, true) ~= nil
end, 10)
for _, words in ipairs({ "The reactor hums.", "BuildVersion = ", "----SCREENSHOT----" }) do
    expect("\"" .. words .. "\" in the request", server_says():find(words, 1, true) ~= nil, true)
end
