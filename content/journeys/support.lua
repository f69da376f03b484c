-- situation: outpost
-- A player writes to support; his words, the log and a picture of the screen arrive there, and no secret.
wait_for_map()
pass(3)
wait_until_sent()
local function wait_for_request(words)
    wait_until("the request", function()
        ask_server("/practice/outside")
        rest(0.3)
        return server_says():find(words, 1, true) ~= nil
    end, 20)
end

ask_support()
wait_for_object("UIFormCustomSupport")
rest(0.5)
tap("UIFormCustomSupport/#MailAddressInput")
pass(0.5)
type_text("nemo@example.com ") -- A phone's keyboard adds a blank.
pass(0.5)
tap("UIFormCustomSupport/#DescriptionInput")
pass(0.5)
type_text("The reactor hums.")
pass(0.5)
picture("support")
tap("UIFormCustomSupport/#ApplyButton")
wait_for_request("nemo@example.com")
for _, words in ipairs({ "The reactor hums.", "BuildVersion = ", "----SCREENSHOT----" }) do
    expect("\"" .. words .. "\" in the request", server_says():find(words, 1, true) ~= nil, true)
end
expect("the session in the log", server_says():find(session(), 1, true), nil)

-- Whoever can open no window holds L, O and Space.
rest(3)
hold_support_keys(true)
wait_for_request("Sent without email dialog")
hold_support_keys(false)
