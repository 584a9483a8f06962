using System.Text.Json;
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>
/// Takes over the achievements, scores and saved games that older versions of the game kept in a JSON file for each player.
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
        var record = JsonSerializer.Deserialize<Record>(text)!;
        // The oldest files contain no name.
        if (record.Name is { Length: > 0 } name)
            connection.Run("INSERT OR IGNORE INTO players VALUES ($1, $2, $3, '')", player, name, PlayerNames.KeyOf(name));
        foreach (var (id, percent) in record.Achievements)
            connection.Run("INSERT OR IGNORE INTO achievements VALUES ($1, $2, $3)", player, id, percent);
        foreach (var (board, score) in record.Scores)
            connection.Run("INSERT OR IGNORE INTO scores VALUES ($1, $2, $3)", player, board, score);
    }

    private static void ReadGames(SqliteConnection connection, string player, string text)
    {
        foreach (var game in JsonSerializer.Deserialize<Dictionary<string, SavedGame>>(text)!.Values)
            SaveGameRequest.Write(connection, player, game);
    }

    private sealed record Record(Dictionary<string, double> Achievements, Dictionary<string, long> Scores, string Name = "");
}
