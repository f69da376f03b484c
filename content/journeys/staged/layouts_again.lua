-- situation: outpost
open_layouts()
expect("the second slot's title", sees("UIFormManageBase/#Home2/=Your base"), true)
wait_until_sent()
