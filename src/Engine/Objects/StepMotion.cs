using System.Runtime.InteropServices;

namespace Ironvale.Engine.Objects;

/// <summary>
/// Makes moving objects look smooth. Physics steps and frames don't come at the same times, so objects would be seen to stutter.
/// With a window open, the last part of each frame (the components' OnLateFrame, layout and drawing) sees them at interpolated
/// positions between the last two steps. Everything else, including the rules and the network, sees their real positions.
/// </summary>
internal static class StepMotion
{
    // An object that moves farther than this in one step, in metres, was put somewhere else. It isn't interpolated.
    private const float Jump = 10;

    private static readonly List<Move> Moves = [];

    /// <summary>Whether objects are interpolated, because a window is open.</summary>
    public static bool IsWanted { get; set; }

    /// <summary>Whether a physics step is running whose moves will be interpolated.</summary>
    public static bool IsWatching { get; private set; }

    /// <summary>The number of the current physics step. Objects use it to report a move only once per step.</summary>
    public static int Step { get; private set; }

    public static void BeginStep()
    {
        Moves.Clear();
        Step++;
        IsWatching = IsWanted;
    }

    /// <summary>Records an object before it moves for the first time in this step.</summary>
    public static void Add(SceneObject moving) =>
        Moves.Add(new Move { Object = moving, Parent = moving.Parent, Use = moving.Activations, Before = moving.LocalPose });

    public static void EndStep()
    {
        IsWatching = false;
        foreach (ref var move in CollectionsMarshal.AsSpan(Moves))
            move.After = move.Object.LocalPose;
    }

    /// <summary>
    /// Moves the recorded objects to their interpolated positions. <paramref name="share"/> is the part of the time to the next
    /// step that has passed.
    /// </summary>
    public static void Show(float share)
    {
        foreach (ref var move in CollectionsMarshal.AsSpan(Moves))
        {
            // Objects that were moved again since the step, or reused from a pool, stay where they are.
            move.IsShown = move.IsSteady && move.Object.LocalPose == move.After;
            if (!move.IsShown)
                continue;
            move.Shown = new Pose(
                Vector3.Lerp(move.Before.Position, move.After.Position, share),
                Quaternion.Slerp(move.Before.Rotation, move.After.Rotation, share));
            move.Object.LocalPose = move.Shown;
        }
    }

    /// <summary>Moves the objects back to their real positions, except those that were moved meanwhile.</summary>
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

        /// <summary>
        /// Whether the object hasn't been activated again or moved to another parent since the step, and hasn't jumped.
        /// </summary>
        public readonly bool IsSteady =>
            Object.Parent == Parent && Object.Activations == Use
                && Vector3.DistanceSquared(Before.Position, After.Position) < Jump * Jump;
    }
}

/// <summary>A position and rotation in the parent's space.</summary>
internal readonly record struct Pose(Vector3 Position, Quaternion Rotation);
