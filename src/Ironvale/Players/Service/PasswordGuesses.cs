namespace Ironvale.Players;

/// <summary>
/// Limits how often passwords are tried. Wrong ones count for the name and the address together, and for the address. Others can
/// still sign in under the name from elsewhere, so nobody can lock a player out.
/// </summary>
internal sealed class PasswordGuesses
{
    // Right passwords count too, because checking one takes long.
    private readonly Limits m_all = new(most: 50, perHour: 3600);
    private readonly Limits m_ofName = new(most: 10, perHour: 30);
    private readonly Limits m_ofAddress = new(most: 100, perHour: 300);

    /// <summary>
    /// Counts a password before it is checked, so that many at the same time don't help. Returns false if it may not be checked.
    /// </summary>
    public bool Begin(string name, Visitor visitor) =>
        (visitor.IsLocal || (m_all.Take(visitor.Address) && m_ofAddress.Take(visitor.Address)))
        && m_ofName.Take($"{visitor.Address} {name}");

    /// <summary>The last password was right, so it doesn't count as a guess.</summary>
    public void Forgive(string name, Visitor visitor)
    {
        if (!visitor.IsLocal)
            m_ofAddress.GiveBack(visitor.Address);
        m_ofName.GiveBack($"{visitor.Address} {name}");
    }
}
