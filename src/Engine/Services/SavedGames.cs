namespace Ironvale.Engine.Services;

public enum SavedGameStatus { Success = 1, TimedOut = -1, Failed = -2, NotSignedIn = -3, BadInput = -4 }

/// <param name="Name">Empty for one that was not saved yet.</param>
/// <param name="Cover">A PNG picture, or null.</param>
public sealed record SavedGame(string Name, string Description = "", TimeSpan PlayedTime = default, byte[]? Cover = null);

/// <summary>
/// Games that the <see cref="GamesService"/> keeps for whoever is signed in. Here they last as long as the process.
/// </summary>
public static class SavedGames
{
    private static readonly Dictionary<string, (SavedGame Game, byte[] Data)> Kept = [];

    static SavedGames() => GameLoop.Resetting += Kept.Clear;

    /// <summary>Finds a saved game, or begins one of that name.</summary>
    public static void Open(string name, Action<SavedGameStatus, SavedGame?> done) =>
        Answer(
            () => done(SavedGameStatus.Success, Kept.TryGetValue(name, out var kept) ? kept.Game : new SavedGame(name)),
            status => done(status, null));

    /// <summary>Lets the player choose on the service's own screen, which is missing here.</summary>
    public static void Choose(string title, int most, bool mayCreate, bool mayDelete, Action<SavedGameStatus, SavedGame?> done) =>
        GameLoop.Post(() => done(SavedGameStatus.Failed, null));

    public static void Read(SavedGame game, Action<SavedGameStatus, byte[]?> done) =>
        Answer(
            () => done(SavedGameStatus.Success, Kept.TryGetValue(game.Name, out var kept) ? kept.Data : []),
            status => done(status, null));

    /// <summary>Replaces what is kept under its name, unless more time was played there.</summary>
    public static void Commit(SavedGame game, byte[] data, Action<SavedGameStatus> done) => Answer(
        () =>
        {
            if (!Kept.TryGetValue(game.Name, out var kept) || kept.Game.PlayedTime <= game.PlayedTime)
                Kept[game.Name] = (game, data);
            done(SavedGameStatus.Success);
        },
        done);

    private static void Answer(Action answer, Action<SavedGameStatus> refuse) => GameLoop.Post(() =>
    {
        if (GamesService.User is null)
            refuse(SavedGameStatus.NotSignedIn);
        else
            answer();
    });
}
