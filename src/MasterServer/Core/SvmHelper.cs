namespace Ironvale.MasterServer.Core;

/// <summary>Small things that several parts need.</summary>
public sealed class SvmHelper
{
    /// <summary>Where <see cref="GetPublicIp"/> asks; the answer must be the address alone.</summary>
    public string PublicIpService { get; set; } = "https://api.ipify.org";

    /// <summary>
    /// The start of a new random GUID's text: lower-case hexadecimal digits, with hyphens from the ninth place on.
    /// </summary>
    public string CreateRandomString(int length)
    {
        if (length < 0)
            throw new ArgumentOutOfRangeException(nameof(length), "length cannot be less than zero.");
        return Guid.NewGuid().ToString()[..length];
    }

    /// <summary>The address under which the internet sees this machine. Without an answer it never calls back.</summary>
    public void GetPublicIp(Action<string> callback) => Download.Start(PublicIpService, download =>
    {
        if (download.Succeeded)
            callback(download.Text);
        else
            Logs.Error(download.Error);
    });
}
