namespace Ironvale.MasterServer.Core;

/// <summary>Helper methods for several modules.</summary>
public sealed class SvmHelper
{
    /// <summary>The web service that <see cref="GetPublicIp"/> asks. Its response must be only the address.</summary>
    public string PublicIpService { get; set; } = "https://api.ipify.org";

    /// <summary>
    /// Returns the beginning of a random GUID: lower-case hexadecimal digits, with hyphens from the ninth character on.
    /// </summary>
    public string CreateRandomString(int length)
    {
        if (length < 0)
            throw new ArgumentOutOfRangeException(nameof(length), "length cannot be less than zero.");
        return Guid.NewGuid().ToString()[..length];
    }

    /// <summary>
    /// Gets the address of this machine on the internet. If there is no response, the callback isn't called.
    /// </summary>
    /// <remarks>Nothing in the game uses it yet.</remarks>
    public void GetPublicIp(Action<string> callback) => Download.Start(PublicIpService, download =>
    {
        if (download.Succeeded)
            callback(download.Text);
        else
            Logs.Error(download.Error);
    });
}
