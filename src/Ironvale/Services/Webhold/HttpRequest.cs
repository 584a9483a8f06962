namespace Ironvale.Services.Webhold;

/// <summary>What a visitor asks for.</summary>
public sealed class HttpRequest
{
    public required string HttpMethod { get; init; }

    /// <summary>As it was asked, without the protocol.</summary>
    public required string RawUrl { get; init; }

    public required string protocol { get; init; }

    public required Uri Url { get; init; }

    public Headers Headers { get; } = new();

    public string body { get; set; } = "";

    /// <summary>The parts of a form by their names; empty for anything else.</summary>
    public Dictionary<string, MultiPartEntry> formData { get; set; } = [];

    public override string ToString() => $"{HttpMethod} {RawUrl} {protocol}\r\n{Headers}\r\n";
}
