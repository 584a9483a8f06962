/*
 * Builds the clips of the close-combat blows from a few key postures each. Begin sets the raised
 * fists at time 0, then a key draws the body back, a key at Hit lands the blow, and Again closes
 * the move at its full length. Punch and Mirrored do this for blows with the right and the left
 * hand, while the two-handed blows and the headbutt spell out their keys in the list. A key
 * changes the posture left by the one before, so it sets only what differs.
 */
using Ironvale.Engine.Animation;

namespace Ironvale.Content.Soldiers.Moves;

/// <summary>
/// Six blows against an enemy who stands close, in the order of the numbers of the animator's parameter "Attack_int". Each hits
/// after six tenths of its time.
/// </summary>
internal static class Fighting
{
    private const float Seconds = 0.75f;
    /// <summary>
    /// 0.75 * 0.6 = 0.45 seconds. The keys that draw back are fractions of this, such as 0.45 *
    /// 0.55 = 0.2475, so they stay ahead of the hit if Seconds changes.
    /// </summary>
    private const float Hit = Seconds * 0.6f;

    /// <summary>
    /// Takes the bones whose key begins with the spine's, so the blows leave the hips and legs to
    /// other animations. This field must stay above All: static fields are initialised in the order
    /// of the text, and All would otherwise pass null to Build.
    /// </summary>
    private static readonly string[] AboveTheWaist = [.. SoldierBones.Places.Keys.Where(static bone =>
        bone.StartsWith(SoldierBones.Spine, StringComparison.Ordinal))];

    /// <summary>
    /// The position in the list is the blow's number, so inserting or moving one renumbers those
    /// after it.
    /// </summary>
    public static readonly IReadOnlyList<Clip> All =
    [
        Punch("jab", new(0.3f, -0.12f, 0.05f), new(0.12f, 0.02f, 0.58f), 30, -30),
        Mirrored("left hook", new(-0.45f, -0.05f, -0.05f), new(0.1f, 0.02f, 0.5f), -38, 38),
        Punch("uppercut", new(0.28f, -0.5f, 0.02f), new(0.08f, 0.2f, 0.42f), 26, -28),
        // A blow from above with both fists.
        Begin("hammer")
            .At(Hit * 0.55f, static (ref Posture p) =>
            {
                p.LeftHand = new(-0.08f, 0.5f, 0.02f);
                p.RightHand = new(0.08f, 0.5f, 0.02f);
                // A negative X turn leans back and a positive one forward. The head turns the
                // other way to keep the face towards the enemy.
                p.SpineTurn = new(-20, 0, 0);
                p.HeadTurn = new(8, 0, 0);
            })
            .At(Hit, static (ref Posture p) =>
            {
                p.LeftHand = new(-0.07f, -0.16f, 0.52f);
                p.RightHand = new(0.07f, -0.16f, 0.52f);
                p.SpineTurn = new(30, 0, 0);
                p.HeadTurn = new(-18, 0, 0);
            })
            .Again(Seconds).Build(AboveTheWaist),
        // A blow with the head, arms thrown back.
        Begin("headbutt")
            .At(Hit * 0.6f, static (ref Posture p) =>
            {
                p.SpineTurn = new(-18, 0, 0);
                p.HeadTurn = new(-16, 0, 0);
                p.LeftHand = new(-0.3f, -0.2f, 0.3f);
                p.RightHand = new(0.3f, -0.2f, 0.3f);
            })
            .At(Hit, static (ref Posture p) =>
            {
                p.SpineTurn = new(40, 0, 0);
                // Here the head turns the same way as the spine, 40 and 12 degrees, because the
                // forehead has to lead.
                p.HeadTurn = new(12, 0, 0);
                p.LeftHand = new(-0.45f, -0.3f, -0.25f);
                p.RightHand = new(0.45f, -0.3f, -0.25f);
            })
            .Again(Seconds).Build(AboveTheWaist),
        // A push with both hands.
        Begin("shove")
            .At(Hit * 0.5f, static (ref Posture p) =>
            {
                p.LeftHand = new(-0.2f, -0.12f, 0.16f);
                p.RightHand = new(0.2f, -0.12f, 0.16f);
                p.SpineTurn = new(-10, 0, 0);
            })
            .At(Hit, static (ref Posture p) =>
            {
                p.LeftHand = new(-0.16f, -0.04f, 0.56f);
                p.RightHand = new(0.16f, -0.04f, 0.56f);
                p.SpineTurn = new(22, 0, 0);
                p.HeadTurn = new(-14, 0, 0);
            })
            .Again(Seconds).Build(AboveTheWaist),
    ];

    private static Move Begin(string name) => new Move(name, Seconds).At(0, static (ref Posture p) =>
    {
        // The blow begins with raised fists.
        p.LeftHand = new(-0.16f, -0.1f, 0.32f);
        p.RightHand = new(0.18f, -0.12f, 0.26f);
        // The elbows' values are directions, outwards and down. They hold for the whole blow
        // unless a later key replaces them.
        p.LeftElbow = new(-1, -1, 0);
        p.RightElbow = new(1, -1, 0);
    });

    /// <summary>
    /// The head turns against the spine by the same angle: for the jab, the spine's 30 and the
    /// head's -30 cancel out, so the soldier keeps looking ahead while the shoulders swing.
    /// </summary>
    private static Clip Punch(string name, Vector3 drawn, Vector3 hit, float back, float ahead) => Begin(name)
        .At(Hit * 0.55f, (ref Posture p) =>
        {
            p.RightHand = drawn;
            p.SpineTurn = new(0, back, 0);
            p.HeadTurn = new(0, -back, 0);
        })
        .At(Hit, (ref Posture p) =>
        {
            p.RightHand = hit;
            p.SpineTurn = new(10, ahead, 0);
            p.HeadTurn = new(-6, -ahead, 0);
        })
        .Again(Seconds).Build(AboveTheWaist);

    /// <summary>
    /// The counterpart of Punch for the left hand. The caller gives the mirrored signs itself: the
    /// hook draws back at x = -0.45 and turns the spine from -38 to 38. The raised elbow set here
    /// also lasts through the hit.
    /// </summary>
    private static Clip Mirrored(string name, Vector3 drawn, Vector3 hit, float back, float ahead) => Begin(name)
        .At(Hit * 0.55f, (ref Posture p) =>
        {
            p.LeftHand = drawn;
            p.LeftElbow = new(-1, 0, -0.2f);
            p.SpineTurn = new(0, back, 0);
            p.HeadTurn = new(0, -back, 0);
        })
        .At(Hit, (ref Posture p) =>
        {
            p.LeftHand = hit;
            p.SpineTurn = new(8, ahead, 0);
            p.HeadTurn = new(-6, -ahead, 0);
        })
        .Again(Seconds).Build(AboveTheWaist);
}
