using System.Globalization;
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
            Write(connection, player, Game);
            if (service.Rules is not null)
                CheckSize(connection, player);
            TreeAccess.CheckSize(service, connection, visitor);
            return true;
        });
    }

    internal static void Write(SqliteConnection connection, string player, SavedGame game) => connection.Run("""
        INSERT INTO games VALUES ($1, $2, $3, $4, $5, $6)
        ON CONFLICT DO UPDATE SET
            description = excluded.description, played = excluded.played, data = excluded.data, cover = excluded.cover
            WHERE excluded.played >= played
        """, player, game.Name, game.Description, game.PlayedTime.Ticks, game.Data, game.Cover);

    private static void CheckSize(SqliteConnection connection, string player)
    {
        var count = connection.Find("SELECT COUNT(*) FROM games WHERE player = $1", player);
        var size = connection.Find(
            "SELECT SUM(length(name) + length(description) + length(data) + ifnull(length(cover), 0)) "
                + "FROM games WHERE player = $1",
            player);
        if (int.Parse(count!, CultureInfo.InvariantCulture) > PublicRules.MostGames
            || long.Parse(size!, CultureInfo.InvariantCulture) > PublicRules.LargestGames)
            throw new CloudException(CloudError.TooMany, "The player has too many saved games, or too large ones.");
    }
}
