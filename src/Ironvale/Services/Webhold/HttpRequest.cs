namespace Ironvale.Services.Webhold;

public sealed class HttpRequest
{
    public required string HttpMethod { get; init; }

    /// <summary>
    /// The requested address: usually a path, such as "/status". If the client sent a whole address, "http://" is removed from
    /// it.
    /// </summary>
    public required string RawUrl { get; init; }

    public required string protocol { get; init; }

    public required Uri Url { get; init; }

    public Headers Headers { get; } = new();

    public string body { get; set; } = "";

    /// <summary>
    /// The fields and files of a form, by name. Only read if the content type is exactly "multipart/form-data", without the
    /// boundary that browsers add; otherwise empty.
    /// </summary>
    public Dictionary<string, MultiPartEntry> formData { get; set; } = [];

    public override string ToString() => $"{HttpMethod} {RawUrl} {protocol}\r\n{Headers}\r\n";
}
