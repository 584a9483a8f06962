using Ironvale.Profile;

namespace Ironvale.EndToEnd.Profile;

/// <summary>
/// A program that saves a player called 1, 2, 3 and so on until it is killed, and prints each number once it is saved.
/// </summary>
internal static class RestlessPlayer
{
    public const string Role = "-saveForever";

    public static int Run(string folder)
    {
        Log.ToConsole = false;
        DataFolder.Use(folder);
        GameWorld.Begin();
        var data = new SceneObject("player").Add<PlayerDataManager>();
        // The list of the player's coin transactions is long, so that the program is likely to be killed during a save.
        for (var i = 0; i < 1000; i++)
            data.AddCurrency(1, "Round_M", $"{i}", pAutoSave: false);
        for (var number = 1; ; number++)
        {
            data.PlayerName = $"{number}";
            data.SaveDataAsync().Wait();
            Console.WriteLine(number);
        }
    }
}
