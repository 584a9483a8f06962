return Ironvale.EndToEnd.Master.RoomServer.Run(args);
