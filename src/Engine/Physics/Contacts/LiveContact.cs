namespace Ironvale.Engine.Physics;

/// <summary>What each step must know of a contact that goes on, without looking at the contact itself.</summary>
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

    /// <summary>Whether anybody on either side wants to hear in every step that it goes on. Few do.</summary>
    public bool IsFollowed { get; private set; }

    public readonly bool IsAtRest => !mayMoveUnnoticed && Stirs.IsStill(a) && Stirs.IsStill(b);

    public void FindFollowers() => IsFollowed = Contact.IsFollowed;

    /// <summary>Where limbs are is found out only when somebody asks, and projectiles leave what they have passed.</summary>
    private static bool IsElusive(Collider side) => side.IsLimb || side.Attached is { IsProjectile: true };
}
