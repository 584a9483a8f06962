namespace Ironvale.Net;

/// <summary>
/// Something that a client does at once, before it knows the server's decision. It is taken back if the server decides otherwise
/// or doesn't answer in time.
/// </summary>
/// <param name="actor">The component that does it.</param>
internal sealed class Forecast(KvoNetworkBehaviour actor)
{
    /// <summary>Seconds within which the server has to answer.</summary>
    private const float k_AnswerTime = 1.5f;

    private Action? m_takeBack;
    private uint m_user;

    /// <summary>Begins to wait for the server's answer. Does nothing without an action.</summary>
    /// <param name="takeBack">Takes back what the client has done.</param>
    /// <param name="user">The network id of the unit for which the client has done it, if it matters.</param>
    public void Make(Action? takeBack, uint user = 0)
    {
        m_takeBack = takeBack;
        m_user = user;
        if (takeBack is null)
            return;
        actor.ExecuteAfterTime(k_AnswerTime, () =>
        {
            // The same component may have begun to wait for another answer since.
            if (ReferenceEquals(m_takeBack, takeBack))
                TakeBack();
        });
    }

    /// <summary>Called when the server has answered: it was done, but maybe for another unit.</summary>
    public void Hear(uint user = 0)
    {
        if (user != m_user)
            TakeBack();
        Forget();
    }

    /// <summary>Waits for no answer any more. Called when the component begins anew.</summary>
    public void Forget() => Make(null);

    private void TakeBack()
    {
        var takeBack = m_takeBack;
        Forget();
        takeBack?.Invoke();
    }
}
