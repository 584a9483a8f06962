using System.Text.Json;

namespace Ironvale.Engine.Services;

/// <summary>What became of a request for a saved game. The numbers are the service's.</summary>
public enum SavedGameStatus
{
    Success = 1,
    TimeOut = -1,
    InternalError = -2,
    AuthenticationError = -3,
    BadInput = -4,
}

/// <param name="Name">Names the slot.</param>
/// <param name="Description">For the player.</param>
/// <param name="PlayedTime">Of two versions, the one that was played longer is kept.</param>
/// <param name="Data">The game's own.</param>
/// <param name="Cover">A PNG picture by which the player knows it again; null for none.</param>
public sealed record SavedGame(string Name, string Description, TimeSpan PlayedTime, byte[] Data, byte[]? Cover = null);

/// <summary>
/// The part of the online-games service that keeps saved games in slots. Here they lie beside the account's other data. Answers
/// come on the main thread, in a later frame.
/// </summary>
public static class SavedGames
{
    private static string FilePath => DataFolder.File($"saved-games-{GamesService.User!.Id}.json");

    /// <summary>All that the player has saved, the longest played first.</summary>
    public static void List(Action<SavedGameStatus, IReadOnlyList<SavedGame>> done) => Try(
        () => done(SavedGameStatus.Success, [.. Read().Values.OrderByDescending(static game => game.PlayedTime)]),
        status => done(status, []));

    /// <summary>Null for a slot that is still empty.</summary>
    public static void Load(string name, Action<SavedGameStatus, SavedGame?> done) => Try(
        () => done(SavedGameStatus.Success, Read().GetValueOrDefault(name)), status => done(status, null));

    public static void Commit(SavedGame game, Action<SavedGameStatus> done) => Try(() =>
    {
        var all = Read();
        if (!all.TryGetValue(game.Name, out var old) || old.PlayedTime <= game.PlayedTime)
            all[game.Name] = game;
        DataFolder.Write(FilePath, JsonSerializer.Serialize(all));
        done(SavedGameStatus.Success);
    }, done);

    public static void Delete(string name, Action<SavedGameStatus> done) => Try(() =>
    {
        var all = Read();
        all.Remove(name);
        DataFolder.Write(FilePath, JsonSerializer.Serialize(all));
        done(SavedGameStatus.Success);
    }, done);

    private static void Try(Action action, Action<SavedGameStatus> failed) => GameLoop.Post(() =>
    {
        if (GamesService.User is null)
        {
            failed(SavedGameStatus.AuthenticationError);
            return;
        }
        try
        {
            action();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or JsonException)
        {
            Log.Warning($"Saved games can't be used: {e.Message}");
            failed(SavedGameStatus.InternalError);
        }
    });

    private static Dictionary<string, SavedGame> Read() =>
        File.Exists(FilePath) ? JsonSerializer.Deserialize<Dictionary<string, SavedGame>>(File.ReadAllText(FilePath))! : [];
}
