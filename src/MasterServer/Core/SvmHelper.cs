namespace Ironvale.MasterServer.Core;

public sealed class SvmHelper
{
    /// <summary>The start of a new random GUID's text: lower-case hexadecimal digits, with hyphens from the ninth place on.</summary>
    public string CreateRandomString(int length)
    {
        if (length < 0)
            throw new ArgumentOutOfRangeException(nameof(length), "length cannot be less than zero.");
        return Guid.NewGuid().ToString()[..length];
    }
}
