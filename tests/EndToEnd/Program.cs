using Ironvale.EndToEnd.Battle;
using Ironvale.EndToEnd.Online;
using Ironvale.EndToEnd.Profile;

return args switch
{
    [RestlessPlayer.Role, var folder] => RestlessPlayer.Run(folder),
    [ShortBattles.Role, .. var options] => ShortBattles.Run(options),
    [OnlinePlayer.Role, var wish, .. var options] => OnlinePlayer.Run(wish, options),
    _ => ShortMatches.Run(args),
};
