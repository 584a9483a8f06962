namespace Ironvale.MasterServer.Core;

/// <summary>Helper methods for several modules.</summary>
public sealed class SvmHelper
{
    /// <summary>The web service that <see cref="GetPublicIp"/> asks. Its response must be only the address.</summary>
    public string PublicIpService { get; set; } = "https://api.ipify.org";

    /// <summary>Returns the first characters of a random GUID, such as "3f2b8c1e-09a4". The length can be 36 at most.</summary>
    public string CreateRandomString(int length)
    {
        if (length < 0)
            throw new ArgumentOutOfRangeException(nameof(length), "length cannot be less than zero.");
        return Guid.NewGuid().ToString()[..length];
    }

    /// <summary>Gets the address of this machine on the internet. If that fails, the callback isn't called.</summary>
    /// <remarks>A fixed name that nothing uses.</remarks>
    public void GetPublicIp(Action<string> callback) => Download.Start(PublicIpService, download =>
    {
        if (download.Succeeded)
            callback(download.Text);
        else
            Logs.Error(download.Error);
    });
}
