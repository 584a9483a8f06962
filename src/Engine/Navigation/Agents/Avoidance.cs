namespace Ironvale.Engine.Navigation;

/// <summary>Chooses the velocity of an agent: near the desired one, but avoiding collisions in the next moments.</summary>
internal static class Avoidance
{
    // How many seconds ahead collisions are considered.
    private const float Foresight = 1.5f;

    // The weights of an imminent collision and of a change of velocity, compared with a deviation from the desired velocity.
    private const float Danger = 3;
    private const float Fickleness = 0.3f;

    // The turns to try, as cosine and sine. Turns to the right come first, so that two agents who meet head-on pass each
    // other.
    private static readonly Vector2[] Turns =
        [.. new[] { 0f, 25, -25, 50, -50, 80, -80, 120, -120 }.Select(degrees => degrees * Rotations.ToRadians)
            .Select(angle => new Vector2(MathF.Cos(angle), MathF.Sin(angle)))];

    private static readonly List<CrowdMember> Near = [];

    /// <param name="wish">The desired velocity, in metres per second.</param>
    /// <param name="members">All agents, and the obstacles that they steer around.</param>
    /// <param name="self">The agent's index in that list.</param>
    /// <param name="aside">How far the agent has to move away from others that are already too close.</param>
    public static Vector2 Steer(Vector2 wish, List<CrowdMember> members, int self, out Vector2 aside)
    {
        var own = members[self];
        var speed = wish.Length();
        aside = Vector2.Zero;
        Near.Clear();
        for (var i = 0; i < members.Count; i++)
        {
            var other = members[i];
            var away = own.Position - other.Position;
            var reach = own.Radius + other.Radius;
            var farthest = reach + (speed + other.Speed) * Foresight;
            if (away.LengthSquared() > farthest * farthest || i == self || !own.Heeds(other))
                continue;
            Near.Add(other);
            var distance = away.Length();
            // Agents at the same position are separated in fixed directions.
            if (distance < reach)
                aside += (distance > 0.01f ? away / distance : i < self ? Vector2.UnitX : -Vector2.UnitX) * (reach - distance);
        }
        return speed < 0.01f || TimeToContact(own, wish) >= Foresight ? wish : TurnAside(own, wish, speed);
    }

    private static Vector2 TurnAside(in CrowdMember own, Vector2 wish, float speed)
    {
        var best = Vector2.Zero;
        var least = float.PositiveInfinity;
        foreach (var turn in Turns)
        {
            var turned = new Vector2(wish.X * turn.X + wish.Y * turn.Y, wish.Y * turn.X - wish.X * turn.Y);
            for (var share = 1f; share > 0; share -= 0.5f)
            {
                var candidate = turned * share;
                var danger = 1 - TimeToContact(own, candidate) / Foresight;
                var cost = Danger * danger
                    + (Vector2.Distance(candidate, wish) + Fickleness * Vector2.Distance(candidate, own.Velocity)) / speed;
                if (cost < least)
                {
                    best = candidate;
                    least = cost;
                }
            }
        }
        return best;
    }

    /// <summary>The seconds until the agent touches another one, at most <see cref="Foresight"/>.</summary>
    private static float TimeToContact(in CrowdMember own, Vector2 velocity)
    {
        var soonest = Foresight;
        foreach (var other in Near)
        {
            var away = other.Position - own.Position;
            var closing = velocity - other.Velocity;
            var nearing = Vector2.Dot(away, closing);
            if (nearing <= 0)
                continue;
            var reach = own.Radius + other.Radius;
            var gap = away.LengthSquared() - reach * reach;
            if (gap <= 0)
                return 0;
            var speed = closing.LengthSquared();
            var root = nearing * nearing - speed * gap;
            if (root > 0)
                soonest = MathF.Min(soonest, (nearing - MathF.Sqrt(root)) / speed);
        }
        return soonest;
    }
}
