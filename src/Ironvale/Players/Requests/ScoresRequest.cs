/*
 * Uses one ranking query for the top of the board and, if the player isn't among those, again for
 * the player's own row, which then comes last with its real rank.
 */
using Microsoft.Data.Sqlite;

namespace Ironvale.Players;

/// <summary>Reads the best scores on a leaderboard, and the player's own.</summary>
internal sealed record ScoresRequest(string Board) : PlayersRequest<List<LeaderboardEntry>>
{
    private const int Most = 100;

    /// <summary>
    /// The rank is one more than the number of higher scores on the board, so 90, 80, 80, 70 rank
    /// 1, 2, 2, 4.
    /// </summary>
    private const string Ranking =
        "SELECT id, name, score, "
            + "1 + (SELECT COUNT(*) FROM scores AS better WHERE better.board = $1 AND better.score > mine.score) "
            + "FROM scores AS mine JOIN accounts ON id = account WHERE board = $1 ";

    public override List<LeaderboardEntry> Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        return service.File.Do(connection =>
        {
            var best = connection.FindAll(Read, Ranking + $"ORDER BY score DESC, id LIMIT {Most}", Board);
            // A player without a score here adds no row.
            return best.Exists(entry => entry.User.Id == player)
                ? best
                : [.. best, .. connection.FindAll(Read, Ranking + "AND account = $2", Board, player)];
        }, isReading: true);
    }

    private static LeaderboardEntry Read(SqliteDataReader row) =>
        new(new GamesUser(row.GetString(0), row.GetString(1)), row.GetInt64(2), row.GetInt32(3));
}
