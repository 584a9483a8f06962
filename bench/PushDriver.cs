using System.Numerics;
using Ironvale.Combat.Vehicles;
using Ironvale.Engine.Maths;
using Ironvale.Engine.Navigation;
using Ironvale.Engine.Objects;
using Ironvale.Engine.Platform;
using Ironvale.Match;

namespace Ironvale.Bench;

/// <summary>Drives one tank against things for <see cref="Pushes"/>, and checks how it moves.</summary>
internal sealed class PushDriver(TankManager tank, RandomSource random)
{
    // In metres. A tank jerks if it suddenly moves farther than this in one step and later comes back, or if a step is longer by
    // this than its speed allows.
    private const float Jump = 0.02f;

    // A tank counts as held if, at the end of a push, it is at most Still metres from where it was LastSteps physics steps
    // before.
    private const float Still = 0.1f;
    private const int LastSteps = 25;

    // Only the end of a held tank's way is checked: the last part in which it stays within Place metres of its final position,
    // without the first Settling steps there, in which it may still move a little.
    private const float Place = 0.5f;
    private const int Settling = 10;

    // The most metres that a held tank may rise above the slope on which it stands, and the most by which the height of its
    // upward unit vector may shrink.
    private const float Raise = 0.15f;
    private const float Tip = 0.15f;

    // A tank is free once it has got this many metres away from where its escape began.
    private const float Free = 1;

    // The command-line option "-at" chooses a point. Tanks start near random points that are up to this many metres from it along
    // each axis.
    private const float Around = 4;

    private readonly List<(Vector3 At, Vector3 Up)> way = [];
    private LandVehicle vehicle = null!;
    private Vector2 wish;
    private bool isRelative;
    private Vector3 escapeStart;
    private float escaped;

    public int Held { get; private set; }

    public int Jumps { get; private set; }

    public int Raised { get; private set; }

    public int Wedged { get; private set; }

    /// <summary>Whether the tank has got away since <see cref="BeginEscape"/>. A destroyed tank counts as free.</summary>
    public bool IsFree => escaped > Free || !tank.IsAlive;

    /// <summary>Turns the tank into this kind of vehicle, and puts it at a random place.</summary>
    public void Begin(string kind)
    {
        vehicle = tank.m_LandVehicle!;
        tank.m_botMove!.Enabled = false;
        vehicle.vehicleID = kind;
        tank.m_Health!.armor = 100;
        Vector3 place;
        while (!NavigationMesh.Current.FindNearest(PickPlace(), 4, out place, radius: 2))
        {
        }
        tank.m_Instance.SetPose(place + Vector3.UnitY * 0.2f, Rotations.FromEuler(0, random.Between(0, 360), 0));
        vehicle.SetDefaults();
    }

    /// <summary>
    /// Chooses at random how the tank drives: ahead or back with or without a slight turn, or in a direction on the screen.
    /// </summary>
    public void BeginPush()
    {
        way.Clear();
        isRelative = random.Whole(0, 2) == 0;
        var angle = random.Between(0, MathF.Tau);
        wish = isRelative ? new(MathF.Sin(angle), MathF.Cos(angle))
            : new(random.Whole(0, 2) * random.Between(-0.5f, 0.5f), random.Whole(0, 2) * 2 - 1);
    }

    public void EndPush()
    {
        if (!tank.IsAlive || Vector3.Distance(way[^1].At, way[^LastSteps].At) > Still)
            return;
        Held++;
        var first = way.FindLastIndex(one => Vector3.Distance(one.At, way[^1].At) > Place) + 1 + Settling;
        var fastest = vehicle.speed * (1 + vehicle.addOnSpeed) * Clock.PhysicsStep + Jump;
        var jump = 0f;
        for (var i = first + 2; i < way.Count; i++)
        {
            // A sudden step within the tank's speed is a jerk only if the tank comes back later. A tank that gets free of a
            // corner also moves on quickly.
            var step = StepAt(i);
            if (step > fastest || (step > Jump && StepAt(i - 1) < step / 2 && ComesBack(i)))
                jump = MathF.Max(jump, step);
        }
        if (jump > Jump)
        {
            Jumps++;
            Tell($"jerks {jump:0.000} m");
        }
        if (first >= way.Count)
            return;
        var risen = Vector3.Dot(way[^1].At - way[first].At, way[first].Up);
        if (risen < Raise && way[^1].Up.Y > way[first].Up.Y - Tip)
            return;
        Raised++;
        Tell($"rises {risen:0.00} m, and its upward direction turns from {way[first].Up:0.0} to {way[^1].Up:0.0}");
    }

    public void BeginEscape()
    {
        escapeStart = vehicle.Position;
        escaped = 0;
    }

    /// <summary>Chooses one of eight directions on the screen, in which the tank then drives.</summary>
    public void Turn(int direction)
    {
        isRelative = true;
        // Opposite directions follow each other, which rocks the tank free.
        var angle = (direction / 2 + direction % 2 * 4) * MathF.Tau / 8;
        wish = new(MathF.Sin(angle), MathF.Cos(angle));
    }

    public void EndEscape()
    {
        if (IsFree)
            return;
        Wedged++;
        Tell($"got only {escaped:0.00} m away");
    }

    public void Steer()
    {
        vehicle.m_MoveRelative = isRelative;
        vehicle.m_TurnInputValue = wish.X;
        vehicle.m_MovementInputValue = wish.Y;
    }

    public void Watch()
    {
        way.Add((vehicle.Position, vehicle.Object.Up));
        escaped = MathF.Max(escaped, Vector3.Distance(vehicle.Position, escapeStart));
    }

    private Vector3 PickPlace() => StartOptions.ValueOf("-at")?.Split(',') is [var x, var z]
        ? new(float.Parse(x) + random.Between(-Around, Around), 3, float.Parse(z) + random.Between(-Around, Around))
        : new(random.Between(-58, 58), 3, random.Between(-58, 58));

    private float StepAt(int index) => Vector3.Distance(way[index].At, way[index - 1].At);

    /// <summary>Whether the tank later comes back to about where it was before a step.</summary>
    private bool ComesBack(int step)
    {
        for (var i = step + 1; i < way.Count; i++)
        {
            if (Vector3.Distance(way[i].At, way[step - 1].At) < StepAt(step) / 2)
                return true;
        }
        return false;
    }

    private void Tell(string what)
    {
        if (StartOptions.Has("-log"))
        {
            Console.WriteLine($"  {vehicle.vehicleID,-10} at {vehicle.Position:0.0} heading {Rotations.ToEuler(vehicle.Rotation).Y:0} "
                + $"{(isRelative ? "towards" : "with")} {wish:0.0}: {what}. "
                + TankCourses.NamesAround(vehicle.Object));
        }
    }
}
