namespace Ironvale.Players;

/// <summary>
/// The part of <see cref="GamesService"/> that keeps saved games. Callbacks are called on the main thread, in a later frame.
/// </summary>
public static class SavedGames
{
    /// <summary>Gets all saved games of the player, the longest played first.</summary>
    public static void List(Action<SavedGameStatus, IReadOnlyList<SavedGame>> done) =>
        GamesService.Try(new GamesRequest(), (status, games) => done(status, games ?? []));

    /// <summary>Gets a saved game; null if the slot is empty.</summary>
    public static void Load(string name, Action<SavedGameStatus, SavedGame?> done) =>
        List((status, games) => done(status, games.FirstOrDefault(game => game.Name == name)));

    public static void Commit(SavedGame game, Action<SavedGameStatus> done) =>
        GamesService.Try(new SaveGameRequest(game), (status, _) => done(status));

    public static void Delete(string name, Action<SavedGameStatus> done) =>
        GamesService.Try(new DeleteGameRequest(name), (status, _) => done(status));
}
