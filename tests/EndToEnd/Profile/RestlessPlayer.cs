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
        // Enough lines to make a save last a while.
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
