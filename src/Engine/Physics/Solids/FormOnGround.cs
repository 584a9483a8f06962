using Jitter2.Dynamics;

namespace Ironvale.Engine.Physics;

/// <summary>
/// The shape of a collider and the directions of its axes, in the space of a piece of ground. It is valid for one physics step.
/// </summary>
internal readonly struct FormOnGround
{
    public FormOnGround(int step, RigidBody ground, in Form form)
    {
        Step = step;
        Ground = ground;
        Form = form;
        var turn = Matrix4x4.CreateFromQuaternion(form.Turn);
        X = new Vector3(turn.M11, turn.M12, turn.M13);
        Y = new Vector3(turn.M21, turn.M22, turn.M23);
        Z = new Vector3(turn.M31, turn.M32, turn.M33);
    }

    public readonly int Step;
    public readonly RigidBody? Ground;
    public readonly Form Form;
    public readonly Vector3 X;
    public readonly Vector3 Y;
    public readonly Vector3 Z;
}
