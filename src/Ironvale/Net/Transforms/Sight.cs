using Ironvale.Combat.Damage;
using Ironvale.Engine.Multiplayer;

namespace Ironvale.Net;

/// <summary>
/// What a client can have on its screen. Poses of the rest reach it less often, which nobody sees, and its copies drive on
/// meanwhile.
/// </summary>
internal static class Sight
{
    /// <summary>Metres. The camera keeps what is 50 away from its player in the picture.</summary>
    private const float k_Farthest = 60;

    /// <summary>Of the poses of what is out of sight, one in so many is sent: five a second of a vehicle's.</summary>
    private const int k_Thinning = 4;

    /// <param name="client">On the server.</param>
    /// <param name="place">Where the thing is.</param>
    /// <param name="number">Of the pose, which goes up by one each time.</param>
    public static bool Wants(NetConnection client, Vector3 place, int number)
    {
        if (number % k_Thinning == 0 || client.Players.Count == 0)
            return true;
        for (var i = 0; i < client.Players.Count; i++)
        {
            // The dead are shown who shot them, wherever that was, or watch the others.
            if (!client.Players[i].IsValid || client.Players[i].Object.Object is not { } own
                || Vector3.DistanceSquared(own.Position, place) < k_Farthest * k_Farthest
                || own.Get<IHealth>() is not { } health || health.IsDeath())
                return true;
        }
        return false;
    }
}
