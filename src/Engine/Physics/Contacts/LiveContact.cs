namespace Ironvale.Engine.Physics;

/// <summary>The data of a contact that is read in every step.</summary>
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

    /// <summary>Whether a component on either side must be called in every step while the colliders touch.</summary>
    public bool IsFollowed { get; private set; }

    public readonly bool IsAtRest => !mayMoveUnnoticed && Stirs.IsStill(a) && Stirs.IsStill(b);

    public void FindFollowers() => IsFollowed = Contact.IsFollowed;

    /// <summary>Whether a collider's contacts can end although no movement was recorded in this step.</summary>
    private static bool IsElusive(Collider side) => side.IsLimb || side.Attached is { IsProjectile: true };
}
