using System.Text.Json;

namespace Ironvale.Engine.Services;

/// <summary>
/// The result of a request for saved games. The numbers are those of the online-games service, which isn't the game's own server.
/// </summary>
public enum SavedGameStatus
{
    Success = 1,
    TimeOut = -1,
    InternalError = -2,
    AuthenticationError = -3,
    BadInput = -4,
}

/// <param name="Name">The name of the slot.</param>
/// <param name="Description">A description for the player.</param>
/// <param name="PlayedTime">The time played so far. Of two versions, the one with the longer time is kept.</param>
/// <param name="Data">The game's data.</param>
/// <param name="Cover">A PNG picture that shows the player which game it is, or null.</param>
public sealed record SavedGame(string Name, string Description, TimeSpan PlayedTime, byte[] Data, byte[]? Cover = null);

/// <summary>
/// The part of <see cref="GamesService"/> that keeps saved games. In this implementation they are in the data folder. Callbacks
/// are called on the main thread, in a later frame.
/// </summary>
public static class SavedGames
{
    private static string FilePath => DataFolder.File($"saved-games-{GamesService.User!.Id}.json");

    /// <summary>Gets all saved games of the player, the longest played first.</summary>
    public static void List(Action<SavedGameStatus, IReadOnlyList<SavedGame>> done) => Try(
        () => done(SavedGameStatus.Success, [.. Read().Values.OrderByDescending(static game => game.PlayedTime)]),
        status => done(status, []));

    /// <summary>Gets a saved game; null if the slot is empty.</summary>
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
