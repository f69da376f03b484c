-- What the server says is odd already when the program starts for the first time.
begin_with_oddities()
