using System.Runtime.InteropServices;

namespace Ironvale.Engine.Objects;

/// <summary>
/// Lets things glide that physics steps move: there are fewer steps than pictures in a second, so they would be seen to stutter.
/// With a window open, the last part of a frame (late frame hooks, layout, drawing) finds them between where they were before the
/// last step and after it. All else, the rules and the network among it, finds them where they really are.
/// </summary>
internal static class StepMotion
{
    // Metres that nothing flies in one step: it was put there.
    private const float Jump = 10;

    private static readonly List<Move> Moves = [];

    /// <summary>Whether there is somebody to see it.</summary>
    public static bool IsWanted { get; set; }

    /// <summary>True while a physics step runs whose moves will be seen.</summary>
    public static bool IsWatching { get; private set; }

    /// <summary>Tells an object whether it has reported in this step.</summary>
    public static int Step { get; private set; }

    public static void BeginStep()
    {
        Moves.Clear();
        Step++;
        IsWatching = IsWanted;
    }

    /// <summary>For an object that the step is about to move for the first time.</summary>
    public static void Add(SceneObject moving) =>
        Moves.Add(new Move { Object = moving, Parent = moving.Parent, Use = moving.Activations, Before = moving.LocalPose });

    public static void EndStep()
    {
        IsWatching = false;
        foreach (ref var move in CollectionsMarshal.AsSpan(Moves))
            move.After = move.Object.LocalPose;
    }

    /// <summary>Shows everything as it is when that share of the time to the next step has passed.</summary>
    public static void Show(float share)
    {
        foreach (ref var move in CollectionsMarshal.AsSpan(Moves))
        {
            // Whatever was put elsewhere since the step, or used for something new, is there at once.
            move.IsShown = move.IsSteady && move.Object.LocalPose == move.After;
            if (!move.IsShown)
                continue;
            move.Shown = new Pose(
                Vector3.Lerp(move.Before.Position, move.After.Position, share),
                Quaternion.Slerp(move.Before.Rotation, move.After.Rotation, share));
            move.Object.LocalPose = move.Shown;
        }
    }

    /// <summary>Puts everything back but what somebody has moved meanwhile.</summary>
    public static void Hide()
    {
        foreach (ref var move in CollectionsMarshal.AsSpan(Moves))
        {
            if (move.IsShown && move.IsSteady && move.Object.LocalPose == move.Shown)
                move.Object.LocalPose = move.After;
            move.IsShown = false;
        }
    }

    public static void Reset() => Moves.Clear();

    private struct Move
    {
        public SceneObject Object;
        public SceneObject? Parent;
        public int Use;
        public Pose Before;
        public Pose After;
        public Pose Shown;
        public bool IsShown;

        /// <summary>Whether it has really moved, as one and the same thing.</summary>
        public readonly bool IsSteady =>
            Object.Parent == Parent && Object.Activations == Use
                && Vector3.DistanceSquared(Before.Position, After.Position) < Jump * Jump;
    }
}

/// <summary>As seen from the parent.</summary>
internal readonly record struct Pose(Vector3 Position, Quaternion Rotation);
