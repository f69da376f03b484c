-- situation: camp
wait_for_home()
expect("the new reactor's state", world("map", object_of(30100, object_of(30100)), "state"), 2)
expect("the storage", world("map", "4", "code"), 30202)
expect("room for uranium", world("user", "limits", "uranium"), 4900)
expect("units that are ready", world("factory_units", "6", "100"), 2)
