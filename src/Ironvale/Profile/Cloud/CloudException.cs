namespace Ironvale.Profile.Cloud;

/// <summary>The cloud refused something.</summary>
public sealed class CloudException(CloudError error, string message) : Exception(message)
{
    public CloudError Error => error;
}
