/*
 * Runs a single query for the signed-in player's rows and turns each into a SavedGame, data and
 * cover included.
 */
namespace Ironvale.Players;

/// <summary>Reads the player's saved games, the longest played first.</summary>
internal sealed record GamesRequest : PlayersRequest<List<SavedGame>>
{
    public override List<SavedGame> Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        // The reader takes columns by position, so the SELECT list must keep this order. Only the
        // cover may be NULL.
        return service.File.Do(connection => connection.FindAll(
            static row => new SavedGame(
                row.GetString(0), row.GetString(1), TimeSpan.FromTicks(row.GetInt64(2)), row.GetFieldValue<byte[]>(3),
                row.IsDBNull(4) ? null : row.GetFieldValue<byte[]>(4)),
            "SELECT name, description, played, data, cover FROM games WHERE account = $1 ORDER BY played DESC",
            player), isReading: true);
    }
}
