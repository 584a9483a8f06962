/*
 * Picks by the first argument which program this process runs, and returns that program's exit
 * code.
 */
using Ironvale.EndToEnd.Battle;
using Ironvale.EndToEnd.Match;
using Ironvale.EndToEnd.Online;
using Ironvale.EndToEnd.Profile;

// A known role with the wrong number of arguments also falls through to ShortMatches.
return args switch
{
    [OpenMatch.Role, var port, .. var options] => OpenMatch.Run(int.Parse(port), options),
    [RestlessPlayer.Role, var folder] => RestlessPlayer.Run(folder),
    [RestlessBuyer.Role, var folder] => RestlessBuyer.Run(folder),
    [ShortBattles.Role, .. var options] => ShortBattles.Run(options),
    [OnlinePlayer.Role, var wish, .. var options] => OnlinePlayer.Run(wish, options),
    _ => ShortMatches.Run(args),
};
