namespace Ironvale.Engine.Physics;

/// <summary>
/// The data of a lasting contact that each step needs. It is kept apart from the <see cref="Contact"/>, so that a step
/// reads little memory.
/// </summary>
internal struct LiveContact
{
    private readonly int a;
    private readonly int b;
    private readonly bool mayMoveUnnoticed;

    public LiveContact(Contact contact)
    {
        Contact = contact;
        var first = contact.A.Collider;
        var second = contact.B.Collider;
        a = first.StirPlace;
        b = second.StirPlace;
        mayMoveUnnoticed = IsElusive(first) || IsElusive(second);
        IsFollowed = contact.IsFollowed;
    }

    public Contact Contact { get; }

    /// <summary>
    /// Whether a component on either side must be called in every step while the colliders touch. This is rare.
    /// </summary>
    public bool IsFollowed { get; private set; }

    public readonly bool IsAtRest => !mayMoveUnnoticed && Stirs.IsStill(a) && Stirs.IsStill(b);

    public void FindFollowers() => IsFollowed = Contact.IsFollowed;

    /// <summary>
    /// Whether a collider's contacts can end although <see cref="Stirs"/> records no movement in this step. The positions of
    /// limbs, the colliders of soldiers, are only updated on demand. A projectile may have flown past the other collider in the
    /// last step.
    /// </summary>
    private static bool IsElusive(Collider side) => side.IsLimb || side.Attached is { IsProjectile: true };
}
