using Ironvale.MasterServer.Core.Timing;

namespace Ironvale.Players;

public static partial class GamesService
{
    private const double SecondsToConnect = 10;

    // The sign-in that is under way; null after a sign-out, even if the answer is still to come.
    private static SignInRequest? signingIn;

    /// <summary>
    /// Signs in the player who has signed in on this device before, also while the master server is away. Without one, it opens
    /// the <see cref="SignInScreen"/>.
    /// </summary>
    /// <param name="silent">Whether to fail instead of opening the screen.</param>
    /// <param name="done">Gets whether a player is signed in.</param>
    public static void Authenticate(bool silent, Action<bool> done)
    {
        var own = PlayersLink.Own;
        if (PlayersLink.ToMaster is { } master)
        {
            master.Open();
            GameLoop.Post(() => Finish(DeviceSession.Current is { IsSignedIn: true } session ? session.User : null));
        }
        else
            Then(own, StartOptions.ValueOf("-account") is { Length: > 0 } name ? own.Enter(name) : own.Recognise(), Finish);

        void Finish(GamesUser? player)
        {
            User = player;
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
        var request = signingIn = new SignInRequest(tidy, password, isNew);
        if (PlayersLink.ToMaster is not { } master)
        {
            Then(PlayersLink.Own, PlayersLink.Own.Ask(request), Finish);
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
                {
                    DeviceSession.Current = DeviceSession.Current with { User = player, IsSignedIn = signingIn == request };
                    master.TellChanged();
                }
                Finish(outcome);
            });
        }

        void Finish(SignInRequest.Outcome? outcome)
        {
            if (outcome?.Player is { } player && signingIn == request)
                User = player;
            done(outcome?.Result
                ?? (PlayersLink.ToMaster is { IsDistrusted: true } ? SignInResult.NotTrusted : SignInResult.NotReachable));
        }
    }

    /// <summary>Signs the player out on this device. Others stay signed in.</summary>
    public static void SignOut()
    {
        // If the master server is away, it learns of this from the next connection.
        if (PlayersLink.ToMaster is not null)
            DeviceSession.Current = DeviceSession.Current with { IsSignedIn = false };
        PlayersLink.Main.Ask(new SignOutRequest());
        signingIn = null;
        User = null;
    }
}
