namespace Ironvale.Engine.Graphics;

public sealed partial class ParticleSystem
{
    private static int created;

    // Each system has its own random numbers, so that a match runs the same whether or not effects are simulated.
    private RandomSource random = null!;
    private Particle[] particles = [];
    private int count;
    private float owed;
    private Vector3 lastPosition;
    private bool isRead;

    static ParticleSystem() => GameLoop.Resetting += static () => created = 0;

    /// <summary>
    /// The particles that exist now; they can be changed in place. After the first call they also move in a process
    /// without a window, since the caller depends on them.
    /// </summary>
    public Span<Particle> Particles
    {
        get
        {
            isRead = true;
            return particles.AsSpan(0, count);
        }
    }

    /// <summary>
    /// Adds particles immediately, up to the capacity, even if the system isn't playing. Does nothing before the first
    /// activation.
    /// </summary>
    public void Emit(int number)
    {
        if (!IsCreated)
            return;
        for (var i = 0; i < number && count < Settings.Capacity; i++)
            EmitAt(Object.Position);
    }

    internal static void AdvanceAll()
    {
        foreach (var system in Running)
        {
            if (Window.IsOpen || system.isRead)
                system.Advance(Clock.FrameTime);
        }
    }

    private void Advance(float seconds)
    {
        if (seconds <= 0)
            return;
        Fly(seconds);
        var position = Object.Position;
        if (playedAt >= 0 && (Settings.Loops || Clock.GameTime <= playedAt + Settings.Duration + seconds))
        {
            owed = IsMuted ? 0 : owed + Settings.PerSecond * Rate * seconds;
            // New particles are spread over the way since the last frame, so that a fast emitter leaves no gaps.
            var toEmit = (int)owed;
            for (var i = 0; i < toEmit && count < Settings.Capacity; i++)
                EmitAt(Vector3.Lerp(lastPosition, position, (i + 1f) / toEmit));
            owed -= toEmit;
        }
        lastPosition = position;
    }

    private void Fly(float seconds)
    {
        var kept = MathF.Max(0, 1 - Settings.Drag * seconds);
        var push = Settings.Acceleration * seconds;
        var floor = Settings.MovesWithObject ? 0 : Object.Position.Y;
        for (var i = count - 1; i >= 0; i--)
        {
            ref var particle = ref particles[i];
            particle.Remaining -= seconds;
            if (particle.Remaining <= 0)
            {
                particle = particles[--count];
                continue;
            }
            particle.Velocity = particle.Velocity * kept + push;
            particle.Position += particle.Velocity * seconds;
            particle.Turn += particle.Spin * seconds;
            if (Settings.Bounce is { } bounce && particle.Velocity.Y < 0 && particle.Position.Y < floor + particle.Size / 2)
                BounceOff(ref particle, floor + particle.Size / 2, bounce);
        }
    }

    private static void BounceOff(ref Particle particle, float height, float bounce)
    {
        particle.Position.Y = height;
        particle.Velocity = new Vector3(particle.Velocity.X * 0.7f, -particle.Velocity.Y * bounce, particle.Velocity.Z * 0.7f);
        particle.Spin *= 0.6f;
    }

    private void EmitAt(Vector3 position)
    {
        if (count == particles.Length)
            Array.Resize(ref particles, Math.Clamp(count * 2, Math.Min(16, Settings.Capacity), Settings.Capacity));
        var lifetime = Settings.Lifetime.Pick(random);
        var local = random.InSphere() * Settings.Radius;
        var direction = Direction();
        var turned = Settings.MovesWithObject ? Quaternion.Identity : Object.Rotation;
        particles[count++] = new Particle
        {
            Position = (Settings.MovesWithObject ? Vector3.Zero : position) + Vector3.Transform(local, turned),
            Velocity = Vector3.Transform(direction, turned) * Settings.Speed.Pick(random),
            Colour = Rgba.White,
            Remaining = lifetime,
            Lifetime = lifetime,
            Size = Settings.Size.Pick(random) * Object.Scale.Y,
            Turn = random.Between(0, 360),
            Spin = Settings.Spin.Pick(random) * (random.Whole(0, 2) == 0 ? -1 : 1),
        };
    }

    // A random direction within the spread, evenly distributed over that part of the sphere.
    private Vector3 Direction()
    {
        var forward = random.Between(MathF.Cos(Settings.Spread * Rotations.ToRadians), 1);
        var (sine, cosine) = MathF.SinCos(random.Between(0, MathF.Tau));
        var aside = MathF.Sqrt(MathF.Max(0, 1 - forward * forward));
        return new Vector3(aside * cosine, aside * sine, forward);
    }
}
