using Ironvale.Content.Rules;
using Ironvale.Content.Scenes;
using Ironvale.Match.Rules;

namespace Ironvale.EndToEnd.Battle;

/// <summary>The real program with one change: three kills win a free-for-all, so that a test soon sees its end.</summary>
internal static class ShortBattles
{
    public const string Role = "-shortBattles";

    public static int Run(string[] arguments)
    {
        Log.Written += static (text, _, _) =>
        {
            if (text == $"SceneLoaded:{nameof(LobbyScene)}")
                ModeRules.FreeForAll.Original.Require<FreeForAll>().killLimit = 3;
        };
        return (int)typeof(StartScene).Assembly.EntryPoint!.Invoke(null, [arguments])!;
    }
}
