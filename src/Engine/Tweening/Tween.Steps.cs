namespace Ironvale.Engine.Tweening;

public sealed partial class Tween
{
    public Tween Wait(float seconds) => Add(new Step(seconds));

    public Tween Call(Action action) => Add(new CallStep(action));

    public Tween To(Func<float> get, Action<float> set, float to, float seconds, Ease ease = Ease.Out) =>
        Add(new ChangeStep<float>(get, set, (from, t) => from + (to - from) * t, seconds, ease));

    public Tween To(Func<Vector2> get, Action<Vector2> set, Vector2 to, float seconds, Ease ease = Ease.Out) =>
        Add(new ChangeStep<Vector2>(get, set, (from, t) => from + (to - from) * t, seconds, ease));

    public Tween To(Func<Vector3> get, Action<Vector3> set, Vector3 to, float seconds, Ease ease = Ease.Out) =>
        Add(new ChangeStep<Vector3>(get, set, (from, t) => from + (to - from) * t, seconds, ease));

    public Tween To(Func<Color> get, Action<Color> set, Color to, float seconds, Ease ease = Ease.Out) =>
        Add(new ChangeStep<Color>(get, set, (from, t) => Color.Lerp(from, to, t), seconds, ease));

    /// <summary>Changes a rotation, in the shorter direction.</summary>
    public Tween To(Func<Quaternion> get, Action<Quaternion> set, Quaternion to, float seconds, Ease ease = Ease.Out) =>
        Add(new ChangeStep<Quaternion>(get, set, (from, t) => Quaternion.Slerp(from, to, t), seconds, ease));

    /// <summary>
    /// Rotates by Euler angles, which may be more than a whole turn. Each pass of a loop continues from the last one.
    /// </summary>
    public Tween TurnBy(Func<Quaternion> get, Action<Quaternion> set, Vector3 degrees, float seconds, Ease ease = Ease.Out) =>
        Add(new ChangeStep<Quaternion>(get, set, (from, t) => from * Rotations.FromEuler(degrees * t), seconds, ease));

    /// <summary>Jumps up <paramref name="count"/> times and lands at the original position.</summary>
    public Tween Hop(Func<Vector3> get, Action<Vector3> set, float height, int count, float seconds) =>
        Add(new ChangeStep<Vector3>(
            get, set, (from, t) => from + Vector3.UnitY * (height * Arc(t * count)), seconds, Ease.Linear, true));

    /// <summary>Swings ten times in x and y, each time in roughly the opposite direction and less far.</summary>
    public Tween Shake(Func<Vector3> get, Action<Vector3> set, float strength, float seconds) =>
        Add(new ChangeStep<Vector3>(get, set, (from, t) => from + Swing(t) * strength, seconds, Ease.Linear, true));

    private Tween Add(Step step)
    {
        steps.Add(step);
        return this;
    }

    /// <summary>A parabola that begins and ends at 0 in each unit of x.</summary>
    private static float Arc(float x)
    {
        x -= MathF.Floor(x);
        return 4 * x * (1 - x);
    }

    private static Vector3 Swing(float t)
    {
        const int swings = 10;
        var swing = (int)(t * swings);
        var direction = swing * MathF.PI + MathF.Sin(swing * 12.9f) * MathF.PI / 2;
        return new Vector3(MathF.Cos(direction), MathF.Sin(direction), 0) * (Arc(t * swings) * (1 - t));
    }

    private class Step(float seconds)
    {
        public float Seconds { get; } = seconds;

        public virtual void Enter() { }

        public virtual void Show(float t) { }

        /// <summary>Called when the step is interrupted.</summary>
        public virtual void Leave() { }
    }

    private sealed class CallStep(Action action) : Step(0)
    {
        public override void Show(float t) => action();
    }

    private sealed class ChangeStep<T>(
        Func<T> get, Action<T> set, Func<T, float, T> at, float seconds, Ease ease, bool returns = false) : Step(seconds)
    {
        private T from = default!;

        public override void Enter() => from = get();

        public override void Show(float t) => set(at(from, ease.At(t)));

        public override void Leave()
        {
            if (returns)
                set(from);
        }
    }
}
