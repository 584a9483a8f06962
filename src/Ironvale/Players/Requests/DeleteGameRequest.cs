/*
 * Deletes by name, only among the signed-in player's own games.
 */
namespace Ironvale.Players;

/// <summary>Deletes a saved game.</summary>
internal sealed record DeleteGameRequest(string Name) : PlayersRequest<bool>
{
    public override bool Answer(PlayersService service, Visitor visitor)
    {
        var player = visitor.SignedIn.Id;
        // A result of zero also gives true.
        return service.File.Do(connection =>
            connection.Run("DELETE FROM games WHERE account = $1 AND name = $2", player, Name) >= 0);
    }
}
