/*
 * Reads straight from the achievements table by the signed-in player's id, taken from the visitor
 * and not from the request.
 */
namespace Ironvale.Players;

/// <summary>Reads the achievements of the player who is signed in.</summary>
internal sealed record AchievementsRequest : PlayersRequest<List<AchievementState>>
{
    public override List<AchievementState> Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        // The column order in the SELECT must match the indexes read from the row.
        return service.File.Do(connection => connection.FindAll(
            static row => new AchievementState(row.GetString(0), row.GetDouble(1)),
            "SELECT id, percent FROM achievements WHERE player = $1",
            player), isReading: true);
    }
}
