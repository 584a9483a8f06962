using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Takes over the players' names and saved games that older versions of the game kept in a JSON file for each player. Their
/// achievements and scores are in their profiles too.
/// </summary>
internal static class OlderFiles
{
    private const string Progress = "games-service-";
    private const string Games = "saved-games-";

    public static void TakeOver(PlayersFile file)
    {
        // The files with the players' names come first.
        (string, Action<SqliteConnection, string, string>)[] kinds = [(Progress, ReadProgress), (Games, ReadGames)];
        foreach (var (prefix, read) in kinds)
        {
            foreach (var path in Directory.EnumerateFiles(DataFolder.Path, prefix + "*.json").ToArray())
            {
                try
                {
                    var text = File.ReadAllText(path);
                    file.Do(connection =>
                    {
                        read(connection, Path.GetFileNameWithoutExtension(path)[prefix.Length..], text);
                        return true;
                    });
                }
                catch (JsonException e)
                {
                    Log.Warning($"{path} is damaged and isn't used: {e.Message}");
                }
                // Kept for a player who returns to an older version of the game.
                File.Move(path, path + ".old", overwrite: true);
            }
        }
    }

    private static void ReadProgress(SqliteConnection connection, string player, string text)
    {
        // The oldest files contain no name.
        if (JsonSerializer.Deserialize<Record>(text)!.Name is not { Length: > 0 } name
            || Accounts.Find(connection, name)?.Key == PlayerNames.KeyOf(name))
            return;
        Accounts.Add(connection, player);
        Accounts.GiveName(connection, player, name, password: "");
    }

    private static void ReadGames(SqliteConnection connection, string player, string text)
    {
        foreach (var game in JsonSerializer.Deserialize<Dictionary<string, SavedGame>>(text)!.Values)
            SaveGameRequest.Write(connection, player, game);
    }

    private sealed record Record(string Name = "");
}
