namespace Ironvale.Players;

/// <summary>Thrown when the cloud refuses a request.</summary>
public sealed class CloudException(CloudError error, string message) : Exception(message)
{
    public CloudError Error => error;
}
