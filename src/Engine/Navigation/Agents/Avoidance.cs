namespace Ironvale.Engine.Navigation;

/// <summary>Chooses a velocity near the wished one that leads into nobody for the next moments.</summary>
internal static class Avoidance
{
    // How many seconds ahead one looks.
    private const float Foresight = 1.5f;

    // What weighs against turning aside: a contact at once, and changing one's mind.
    private const float Danger = 3;
    private const float Fickleness = 0.3f;

    // Turns to try, by cosine and sine. Right comes first: two who meet head-on then pass each other.
    private static readonly Vector2[] Turns =
        [.. new[] { 0f, 25, -25, 50, -50, 80, -80, 120, -120 }.Select(degrees => degrees * Rotations.ToRadians)
            .Select(angle => new Vector2(MathF.Cos(angle), MathF.Sin(angle)))];

    private static readonly List<CrowdMember> Near = [];

    /// <param name="wish">Where one wants to go, in metres per second.</param>
    /// <param name="members">All who may be in the way.</param>
    /// <param name="self">One's own place among them.</param>
    /// <param name="aside">How far one has to step away from those who are too close already.</param>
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
            // Two in one spot part to fixed sides.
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

    /// <summary>Seconds until one touches somebody near, at most as many as one looks ahead.</summary>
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
