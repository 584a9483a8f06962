using Ironvale.Combat.Control;
using Ironvale.Combat.Mines;

namespace Ironvale.Combat.Ai;

/// <summary>Makes a bot drive around its own mines.</summary>
public sealed partial class BotMove
{
    /// <summary>
    /// Metres ahead at which the bot begins to avoid a mine, and the metres between its hull and the zone in which the mine
    /// reacts.
    /// </summary>
    private const float k_MineAhead = 8;
    private const float k_MineRoom = 0.6f;

    /// <summary>Returns the wanted direction, turned aside if one of the bot's own mines lies ahead.</summary>
    private Vector3 AvoidOwnMines(Vector3 way, float width)
    {
        // A bot that hardly moves may be in a narrow place without another way, so it goes on.
        if (m_HeldFor > k_Patience / 2)
            return way;
        var aside = new Vector3(way.Z, 0, -way.X);
        foreach (var mine in MineActivation.s_List)
        {
            if (mine.m_Explosion.owner != Object || mine.m_Explosion.exploded)
                continue;
            var there = mine.Position - Position;
            var ahead = Vector3.Dot(there, way);
            var beside = Vector3.Dot(there, aside);
            var zone = mine.m_SphereCollider?.Radius ?? 0;
            var room = width / 2 + zone + k_MineRoom - MathF.Abs(beside);
            if (ahead is <= 0 or >= k_MineAhead || room <= 0)
                continue;
            var turn = MathF.Min(room / MathF.Max(ahead - width, 1), 1);
            return Vector3.Normalize(way + aside * (beside < 0 ? turn : -turn));
        }
        return way;
    }
}
