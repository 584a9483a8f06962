/*
 * Writes the game first and measures the player's games before and after, because the upsert
 * itself decides whether a row is added, replaced or left alone. Without service.Rules the write
 * is the whole job; with them, growth is limited and charged. The answer is true even if a longer
 * played game kept the slot.
 */
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>Saves a game, unless the slot has one that was played for longer.</summary>
internal sealed record SaveGameRequest(SavedGame Game) : PlayersRequest<bool>
{
    public override bool Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        return service.File.Do(connection =>
        {
            var (_, before) = Count();
            Write(connection, player, Game);
            var (count, size) = Count();
            if (service.Rules is not { } rules)
                return true;
            // Only growth is refused: a player above a limit can still replace a game with a
            // smaller one.
            if (size > before && (count > PublicRules.MostGames || size > PublicRules.LargestGames))
                throw new CloudException(CloudError.TooMany, "The player has too many saved games, or too large ones.");
            rules.PayForGrowth(service.File, visitor, size - before);
            return true;

            (long Count, long Size) Count() => connection.FindAll(
                static row => (row.GetInt64(0), row.GetInt64(1)),
                """
                SELECT COUNT(*), ifnull(SUM(length(name) + length(description) + length(data) + ifnull(length(cover), 0)), 0)
                FROM games WHERE account = $1
                """,
                player).Single();
        });
    }

    /// <summary>
    /// An equal time replaces the row too, so a game can be saved again without further play.
    /// </summary>
    internal static void Write(SqliteConnection connection, string player, SavedGame game) => connection.Run("""
        INSERT INTO games VALUES ($1, $2, $3, $4, $5, $6)
        ON CONFLICT DO UPDATE SET
            description = excluded.description, played = excluded.played, data = excluded.data, cover = excluded.cover
            WHERE excluded.played >= played
        """, player, game.Name, game.Description, game.PlayedTime.Ticks, game.Data, game.Cover);
}
