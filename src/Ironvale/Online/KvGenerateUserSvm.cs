using Ironvale.MasterServer.Core;
using Ironvale.MasterServer.Core.Logging;

namespace Ironvale.Online;

/// <summary>Logs the player in as a guest after each new connection to a master server.</summary>
public sealed class KvGenerateUserSvm : Component
{
    private static readonly Logger Logger = Svm.Create.Logger(nameof(KvGenerateUserSvm), LogLevel.Info);

    // After a lost connection, a client that sends this id gets the player's tank back. Other players must therefore never see
    // it.
    private readonly string m_userGuid = Guid.NewGuid().ToString();

    private bool m_isTrying;

    protected override void OnFirstFrame()
    {
        Svm.Connection.Disconnected += Connection_Disconnected;
        Svm.Connection.AddConnectionListener(GenerateUserSvm);
    }

    protected override void OnDestroyed()
    {
        Svm.Connection.Disconnected -= Connection_Disconnected;
        Svm.Connection.RemoveConnectionListener(GenerateUserSvm);
    }

    private static void Connection_Disconnected() => Svm.Client.Auth.LogOut();

    private void GenerateUserSvm()
    {
        if (m_isTrying || Svm.Client.Auth.IsLoggedIn)
            return;
        m_isTrying = true;
        StartRoutine(LogIn());
    }

    /// <summary>Tries to log in until it succeeds or the connection ends, with two seconds between the attempts.</summary>
    private IEnumerator<Wait?> LogIn()
    {
        while (Svm.Connection.IsConnected && !Svm.Client.Auth.IsLoggedIn)
        {
            Logger.Debug("GenerateUserSvm");
            var peer = Svm.Connection.Peer;
            var isAnswered = false;
            Svm.Client.Auth.LogInAsGuest((info, error) =>
            {
                isAnswered = true;
                if (info is null)
                    Logger.Error(error);
                else
                    Logger.Debug("Login svm OK");
            }, new Dictionary<string, string> { [GameConsts.k_userID] = m_userGuid });
            // If the connection ends, no answer will come.
            while (!isAnswered && peer == Svm.Connection.Peer && peer.IsConnected)
                yield return null;
            if (!Svm.Client.Auth.IsLoggedIn)
                yield return Wait.Seconds(isAnswered ? 2 : 0);
        }
        m_isTrying = false;
    }
}
