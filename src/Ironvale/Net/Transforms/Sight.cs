using Ironvale.Combat.Damage;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// Decides which poses a client needs. Poses of objects that can't be on its screen are sent less often; meanwhile the client
/// continues the movement of vehicles itself.
/// </summary>
internal static class Sight
{
    /// <summary>
    /// Metres from the player's vehicle beyond which objects are out of sight. The camera zooms out to show other units, but only
    /// those within 50 metres of the vehicle.
    /// </summary>
    private const float k_Farthest = 60;

    /// <summary>Only every fourth pose of an object out of sight is sent: five a second for a tank.</summary>
    private const int k_Thinning = 4;

    /// <param name="client">The receiving client, on the server.</param>
    /// <param name="place">The object's position.</param>
    /// <param name="number">The number of the pose, which goes up by one each time.</param>
    public static bool Wants(NetConnection client, Vector3 place, int number)
    {
        if (number % k_Thinning == 0 || client.Players.Count == 0)
            return true;
        for (var i = 0; i < client.Players.Count; i++)
        {
            // A player whose vehicle is destroyed sees the vehicle that destroyed it, which can be anywhere, or watches other
            // players.
            if (!client.Players[i].IsValid || client.Players[i].Object.Object is not { } own
                || Vector3.DistanceSquared(own.Position, place) < k_Farthest * k_Farthest
                || own.Get<IHealth>() is not { } health || health.IsDeath())
                return true;
        }
        return false;
    }
}
