using Ironvale.EndToEnd.Master;
using Ironvale.EndToEnd.Profile;

return args is [RestlessPlayer.Role, var folder] ? RestlessPlayer.Run(folder) : RoomServer.Run(args);
