namespace Ironvale.Players;

/// <summary>
/// The accounts that own the profiles in the cloud. The device stays signed in to one when the program ends. The tasks of these
/// methods end on any thread, after <see cref="CloudBackend.User"/> has changed. If the cloud refuses a request, they fail with a
/// <see cref="CloudException"/>.
/// </summary>
public sealed class CloudAccounts
{
    private readonly PlayersLink m_link;

    internal CloudAccounts(PlayersLink link) => m_link = link;

    /// <summary>Whether the cloud can be reached at present.</summary>
    public bool IsConnected => m_link.IsConnected;

    /// <summary>
    /// Creates an account that only this installation can use until it becomes a player's own, and signs in to it.
    /// </summary>
    public Task<CloudUser> SignInAnonymously() => Enter(new AnonymousRequest());

    /// <summary>Signs in to the account of a player of the <see cref="GamesService"/>. The first time, it is created.</summary>
    public Task<CloudUser> SignIn(string player) => Enter(new AccountRequest(player));

    /// <summary>Makes the anonymous account that of a player, who can then use it on any device.</summary>
    public Task<CloudUser> Link(string player) => Enter(new LinkRequest(player));

    /// <summary>Deletes the anonymous account with its data.</summary>
    public async Task Delete()
    {
        await m_link.Ask(new LeaveAccountRequest()).ConfigureAwait(false);
        await Tell(null).ConfigureAwait(false);
    }

    private async Task<CloudUser> Enter(PlayersRequest<CloudUser> request)
    {
        var user = await m_link.Ask(request).ConfigureAwait(false);
        await Tell(user).ConfigureAwait(false);
        return user;
    }

    private Task Tell(CloudUser? user)
    {
        var told = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        GameLoop.Post(() =>
        {
            if (m_link is MasterLink)
                DeviceSession.Current = DeviceSession.Current with { User = user };
            CloudBackend.SignIn(user);
            told.SetResult();
        });
        return told.Task;
    }
}
