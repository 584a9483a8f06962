/*
 * Runs a device against a TLS server on the loopback address whose certificate is self-signed, and
 * expects the sign-in to end with NotTrusted. The test opens the listener, leaves Pretend serving
 * it in the background, and points the device at its port. The device signs in through
 * GamesService and stores the answer in the static field told, which the test polls through
 * device.Get until it is set.
 */
using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using Ironvale.MasterServer.Core;
using Ironvale.Players;

namespace Ironvale.Tests.Players;

public sealed class FalseMasterTests : MasterWorld
{
    // The result of the sign-in on a device.
    private static SignInResult? told;

    [Fact]
    public void A_player_learns_that_the_server_may_be_a_false_one()
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        // Pretend isn't awaited, because its loop ends only when the listener is disposed at the
        // end of the test.
        _ = Pretend(listener);
        var address = $"wss://localhost:{((IPEndPoint)listener.LocalEndpoint).Port}/w";
        var device = AddDevice("device");
        device.Do(() =>
        {
            // This replaces the address that AddDevice has set, so the device calls the false
            // server and not MasterWorld's own.
            Svm.Args = new SvmArgs(["ironvale", "-svmMasterIp", address]);
            GamesService.SignIn("anna", "my secret", isNew: false, static result => told = result);
        });
        WaitUntil(() => device.Get(static () => told is not null));
        Assert.Equal(SignInResult.NotTrusted, device.Get(static () => told!.Value));
    }

    /// <summary>Answers with a certificate that nobody has signed.</summary>
    private static async Task Pretend(TcpListener listener)
    {
        using var key = RSA.Create(2048);
        var request = new CertificateRequest("CN=localhost", key, HashAlgorithmName.SHA256, RSASignaturePadding.Pkcs1);
        using var certificate = request.CreateSelfSigned(DateTimeOffset.UtcNow.AddDays(-1), DateTimeOffset.UtcNow.AddDays(1));
        while (true)
        {
            try
            {
                using var client = await listener.AcceptTcpClientAsync();
                await using var stream = new SslStream(client.GetStream());
                await stream.AuthenticateAsServerAsync(certificate);
                // Waiting for a byte keeps the connection open until the device reacts to the
                // certificate. If it hangs up instead, the read throws and the loop accepts the
                // next connection.
                await stream.ReadExactlyAsync(new byte[1]);
            }
            catch (Exception e) when (e is IOException or System.Security.Authentication.AuthenticationException)
            {
                // The device has hung up.
            }
            catch (Exception e) when (e is SocketException or ObjectDisposedException)
            {
                return;
            }
        }
    }
}
