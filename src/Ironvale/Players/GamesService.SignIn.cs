using Ironvale.MasterServer.Core.Timing;

namespace Ironvale.Players;

public static partial class GamesService
{
    private const double SecondsToConnect = 10;

    // Where the player is signed in; null while no player is.
    private static PlayersLink? link;

    /// <summary>
    /// Signs in the player who has signed in on this device before, also while the master server is away. Without one, it opens
    /// the <see cref="SignInScreen"/>.
    /// </summary>
    /// <param name="silent">Whether to fail instead of opening the screen.</param>
    /// <param name="done">Gets whether a player is signed in.</param>
    public static void Authenticate(bool silent, Action<bool> done)
    {
        if (PlayersLink.ToMaster is { } master)
        {
            GameLoop.Post(() => Finish(master, DeviceSession.Current.Player));
            return;
        }
        var own = PlayersLink.Own;
        if (StartOptions.ValueOf("-account") is { Length: > 0 } name)
            Then(own, own.Enter(name), player => Finish(own, player));
        else
            Then(own, own.Recognise(), known => Finish(own, known?.Player));

        void Finish(PlayersLink to, GamesUser? player)
        {
            if (player is not null)
                Enter(to, player);
            if (player is not null || silent || SignInScreen is not { } ask)
                done(player is not null);
            else
                ask(done);
        }
    }

    /// <summary>Signs a player in on this device, who stays signed in after a restart.</summary>
    /// <param name="name">The player's name.</param>
    /// <param name="password">The password; not used if <see cref="NeedsPassword"/> is false.</param>
    /// <param name="isNew">Whether to create the player. Otherwise, an unknown name is a failure.</param>
    /// <param name="done">Gets the result.</param>
    public static void SignIn(string name, string password, bool isNew, Action<SignInResult> done)
    {
        // Players keep names from before there were the present rules.
        if ((isNew ? PlayerNames.Tidy(name) : name) is not { } tidy)
        {
            GameLoop.Post(() => done(SignInResult.NameNotAllowed));
            return;
        }
        var request = new SignInRequest(tidy, password, isNew);
        if (PlayersLink.ToMaster is not { } master)
        {
            Then(PlayersLink.Own, PlayersLink.Own.Ask(request), outcome => Finish(PlayersLink.Own, outcome));
            return;
        }
        master.Open();
        SvTimer.Instance.StartRoutine(Send());

        IEnumerator<Wait?> Send()
        {
            var end = Clock.RealTime + SecondsToConnect;
            while (!master.IsConnected && Clock.RealTime < end)
                yield return null;
            Then(master, master.Ask(request), outcome =>
            {
                if (outcome?.Player is { } player)
                    DeviceSession.Current = DeviceSession.Current with { Player = player };
                Finish(master, outcome);
            });
        }

        void Finish(PlayersLink to, SignInRequest.Outcome? outcome)
        {
            if (outcome?.Player is { } player)
                Enter(to, player);
            done(outcome?.Result ?? SignInResult.NotReachable);
        }
    }

    /// <summary>Signs the player out on this device. Others stay signed in.</summary>
    public static void SignOut()
    {
        PlayersLink.Own.Ask(new SignOutRequest());
        if (link is MasterLink master)
        {
            master.Changed -= SendProgress;
            // If the master server is away, it learns of this from the next connection.
            DeviceSession.Current = DeviceSession.Current with { Player = null };
            master.Ask(new SignOutRequest());
        }
        User = null;
        link = null;
    }

    private static void Enter(PlayersLink to, GamesUser player)
    {
        User = player;
        if (link == to)
            return;
        link = to;
        if (to is not MasterLink master)
            return;
        // The device keeps the player's progress too, for times without the master server.
        Then(PlayersLink.Own, PlayersLink.Own.Enter(player.Name), static _ => { });
        master.Changed += SendProgress;
        master.Open();
        SendProgress();
    }

    /// <summary>
    /// Sends everything that the device knows of the player's progress. The master server ignores what it has already.
    /// </summary>
    private static void SendProgress()
    {
        if (link is MasterLink { IsConnected: true } master)
            Then(PlayersLink.Own, PlayersLink.Own.Ask(new ProgressRequest()), all =>
            {
                if (all is not null)
                    master.Ask(all);
            });
    }
}
