using System.Text.Json;

namespace Ironvale.Players;

/// <summary>Sends a refused request's reason as text. Answers are JSON, which never begins with an exclamation mark.</summary>
internal sealed record Refusal(CloudError Error, string Message)
{
    public static string Write(CloudException reason) =>
        "!" + JsonSerializer.Serialize(new Refusal(reason.Error, reason.Message));

    /// <summary>Returns null if the text is an answer.</summary>
    public static CloudException? Read(string text)
    {
        if (!text.StartsWith('!'))
            return null;
        var refusal = JsonSerializer.Deserialize<Refusal>(text[1..])!;
        return new CloudException(refusal.Error, refusal.Message);
    }
}
