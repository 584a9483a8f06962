namespace Ironvale.Players;

/// <summary>
/// Limits how often passwords are tried: those for one name from one address, and wrong ones from one address. Others can still
/// sign in under the name from elsewhere, so nobody can lock a player out.
/// </summary>
internal sealed class PasswordGuesses
{
    // Right passwords count too, because checking one takes long.
    private readonly Limits m_ofName = new(most: 10, perHour: 30);
    private readonly Limits m_ofAddress = new(most: 100, perHour: 300);

    /// <summary>
    /// Counts a password before it is checked, so that many at the same time don't help. Returns false if it may not be checked.
    /// </summary>
    public bool Begin(string name, Visitor visitor) =>
        (visitor.IsLocal || m_ofAddress.Take(visitor.Address)) && m_ofName.Take($"{visitor.Address} {name}");

    /// <summary>The last password was right. Many players of a school can sign in at the same time.</summary>
    public void Forgive(Visitor visitor)
    {
        if (!visitor.IsLocal)
            m_ofAddress.GiveBack(visitor.Address);
    }
}
