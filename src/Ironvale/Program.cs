Console.WriteLine("Ironvale");
