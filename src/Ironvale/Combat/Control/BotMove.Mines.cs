using Ironvale.Combat.Mines;

namespace Ironvale.Combat.Control;

/// <summary>A bot remembers where it has laid its own mines and drives around them.</summary>
public sealed partial class BotMove
{
    /// <summary>Metres ahead at which it begins to give way, and metres that it leaves between its hull and the mine.</summary>
    private const float k_MineAhead = 8;
    private const float k_MineRoom = 2;

    /// <summary>The way that it wants to go, turned aside where one of its mines lies on it.</summary>
    private Vector3 AvoidOwnMines(Vector3 way, float width)
    {
        // In a narrow place there may be no other way.
        if (Clock.HasPassed(m_LastHeadway, k_Patience / 2))
            return way;
        var aside = new Vector3(way.Z, 0, -way.X);
        foreach (var mine in MineActivation.s_List)
        {
            if (mine.m_Explosion.owner != Object || mine.m_Explosion.exploded)
                continue;
            var there = mine.Position - Position;
            var ahead = Vector3.Dot(there, way);
            var beside = Vector3.Dot(there, aside);
            var room = width / 2 + k_MineRoom - MathF.Abs(beside);
            if (ahead is <= 0 or >= k_MineAhead || room <= 0)
                continue;
            var turn = MathF.Min(room / MathF.Max(ahead - width, 1), 1);
            return Vector3.Normalize(way + aside * (beside < 0 ? turn : -turn));
        }
        return way;
    }
}
