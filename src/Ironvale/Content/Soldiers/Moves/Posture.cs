namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// A soldier's posture. The places of the hands and feet decide how the arms and legs bend. All fields are vectors, so that any
/// two postures can be blended.
/// </summary>
internal record struct Posture()
{
    /// <summary>The place of the hips, measured from the soldier's position on the ground.</summary>
    public Vector3 Hips = SoldierBones.Places[SoldierBones.Hips];

    public Vector3 HipsTurn;
    public Vector3 SpineTurn;
    public Vector3 HeadTurn;

    // The places of the hands, measured from the point between the shoulders. Moves that call HandsOnGround measure them from the
    // ground.
    public Vector3 LeftHand = new(-0.34f, -0.5f, 0.04f);
    public Vector3 RightHand = new(0.34f, -0.5f, 0.04f);

    // The directions in which the elbows point.
    public Vector3 LeftElbow = new(-0.4f, -0.2f, -1);
    public Vector3 RightElbow = new(0.4f, -0.2f, -1);

    /// <summary>
    /// The direction of the weapon in the right hand, in the space of the chest. If it is zero, the hand and the weapon follow
    /// the forearm.
    /// </summary>
    public Vector3 Aim;

    /// <summary>The direction of the weapon's upper side.</summary>
    public Vector3 AimUp = Vector3.UnitY;

    // The directions of the thing in the left hand: like Aim and AimUp.
    public Vector3 LeftAim;
    public Vector3 LeftAimUp = Vector3.UnitY;

    // The places of the ankles, measured from the soldier's position on the ground.
    public Vector3 LeftFoot = new(-0.13f, 0.1f, 0);
    public Vector3 RightFoot = new(0.13f, 0.1f, 0);

    public Vector3 LeftFootTurn;
    public Vector3 RightFootTurn;

    // The directions in which the knees point.
    public Vector3 LeftKnee = new(-0.15f, 0, 1);
    public Vector3 RightKnee = new(0.15f, 0, 1);

    /// <summary>Puts both hands on a weapon, the left one ahead of the right one by the given distance.</summary>
    public void Hold(Vector3 rightHand, Vector3 aim, float leftAhead, float leftBelow = 0)
    {
        RightHand = rightHand;
        Aim = Vector3.Normalize(aim);
        LeftHand = rightHand + Aim * leftAhead - Vector3.UnitY * leftBelow;
        RightElbow = new Vector3(1, -0.9f, -0.3f);
        LeftElbow = new Vector3(-0.5f, -1, 0);
    }
}
