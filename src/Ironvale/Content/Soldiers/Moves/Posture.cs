namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// How a soldier stands, in the words of somebody who would show it: where his hands and feet are, not how each joint bends.
/// Only vectors, so that any two postures can be blended.
/// </summary>
internal record struct Posture()
{
    /// <summary>Their place above the ground between the feet.</summary>
    public Vector3 Hips = SoldierBones.Places[SoldierBones.Hips];

    public Vector3 HipsTurn;
    public Vector3 SpineTurn;
    public Vector3 HeadTurn;

    // Hands as seen from the chest, from the point between the shoulders; or from the ground, where a move says so.
    public Vector3 LeftHand = new(-0.34f, -0.5f, 0.04f);
    public Vector3 RightHand = new(0.34f, -0.5f, 0.04f);

    // Where the elbows point.
    public Vector3 LeftElbow = new(-0.4f, -0.2f, -1);
    public Vector3 RightElbow = new(0.4f, -0.2f, -1);

    /// <summary>
    /// Where the weapon in the right hand points, as seen from the chest; nowhere for a hand that just goes on from its arm.
    /// </summary>
    public Vector3 Aim;

    /// <summary>The weapon's top.</summary>
    public Vector3 AimUp = Vector3.UnitY;

    // The same for what the left hand carries.
    public Vector3 LeftAim;
    public Vector3 LeftAimUp = Vector3.UnitY;

    // Ankles as seen from the ground between the feet.
    public Vector3 LeftFoot = new(-0.13f, 0.1f, 0);
    public Vector3 RightFoot = new(0.13f, 0.1f, 0);
    public Vector3 LeftFootTurn;
    public Vector3 RightFootTurn;

    // Where the knees point.
    public Vector3 LeftKnee = new(-0.15f, 0, 1);
    public Vector3 RightKnee = new(0.15f, 0, 1);

    /// <summary>Both hands on a weapon: the left one holds it so far in front of the right.</summary>
    public void Hold(Vector3 rightHand, Vector3 aim, float leftAhead, float leftBelow = 0)
    {
        RightHand = rightHand;
        Aim = Vector3.Normalize(aim);
        LeftHand = rightHand + Aim * leftAhead - Vector3.UnitY * leftBelow;
        RightElbow = new Vector3(1, -0.9f, -0.3f);
        LeftElbow = new Vector3(-0.5f, -1, 0);
    }
}
