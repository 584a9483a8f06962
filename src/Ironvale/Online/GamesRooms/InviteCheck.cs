namespace Ironvale.Online.GamesRooms;

/// <summary>
/// Asks the online-games service, which isn't the game's own server, for invitations a few times after the start, and regularly
/// shows new ones.
/// </summary>
public sealed class InviteCheck : Singleton<InviteCheck>
{
    private const double k_FirstCheck = 7;
    private const double k_Pause = 30;
    private const int k_Checks = 3;
    private const double k_UpdatePause = 0.2;

    /// <summary>Starts to ask for invitations. Called once, at the start of the program.</summary>
    public void CheckInvitation()
    {
        InvitationManager.Init();
        StartRoutine(Check());
    }

    protected override void OnEnabled() => StartRoutine(Update());

    private static IEnumerator<Wait?> Check()
    {
        yield return Wait.Seconds(k_FirstCheck);
        for (var i = 0; i < k_Checks; i++)
        {
            if (InvitationManager.Instance.Invitation is null)
                Guard.Call(Ask);
            yield return Wait.Seconds(k_Pause);
        }
    }

    private static void Ask() => GPlayMultiplayer.GetAllInvitations(static invitations =>
    {
        if (invitations.Count > 0)
            InvitationManager.Instance.OnInvitationReceived(invitations[0], shouldAutoAccept: false);
    });

    private static IEnumerator<Wait?> Update()
    {
        var pause = Wait.RealSeconds(k_UpdatePause);
        while (true)
        {
            InvitationManager.UpdateInvitation();
            yield return pause;
        }
    }
}
