Console.WriteLine("Whirlix");
