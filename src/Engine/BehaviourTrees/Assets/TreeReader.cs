/*
 * Turns a tree's JSON into variable definitions and a root task definition, without creating the
 * tree's tasks yet. Read parses the text, declares the variables and then calls ReadTask, which
 * calls itself through ReadChildren for the tasks below. ReadOther starts a second reader for an
 * included file, which works on the same dictionary of variables. The entry passed down grows with
 * the depth, such as run/Sequence[1]/Flee, and Mistake puts it into the message.
 */
using System.Text.Json;

namespace Ironvale.Engine.BehaviourTrees;

/// <summary>
/// Reads the JSON text of one behaviour tree. Each error message names the source and the place of the mistake.
/// </summary>
internal sealed partial class TreeReader(string source)
{
    /// <summary>The name of the entry that includes the tree of another file: { "Tree": "its name" }.</summary>
    private const string OtherTree = "Tree";

    private static readonly JsonDocumentOptions Lenient =
        new() { AllowTrailingCommas = true, CommentHandling = JsonCommentHandling.Skip };

    /// <summary>
    /// Readers of included trees get this same dictionary, not a copy, so what they declare appears
    /// here too.
    /// </summary>
    private Dictionary<string, VariableDefinition> variables = [];

    /// <summary>The files of the trees that include this one, directly or through others.</summary>
    private string[] includedBy = [];

    /// <summary>
    /// Throws InvalidDataException for mistakes in the text. If "run" is written twice, the last
    /// one counts.
    /// </summary>
    public (VariableDefinition[] Variables, TaskDefinition Run) Read(string json)
    {
        JsonElement tree;
        try
        {
            using var document = JsonDocument.Parse(json, Lenient);
            // The clone outlives the document, which is disposed at the end of this block. The
            // functions that ReadValue returns still read from these elements later.
            tree = document.RootElement.Clone();
        }
        catch (JsonException e)
        {
            throw new InvalidDataException($"{source}, line {e.LineNumber + 1}: this is no JSON. {e.Message}");
        }
        if (tree.ValueKind != JsonValueKind.Object)
            throw Mistake("", "a tree is an object with \"variables\" and \"run\"");
        JsonElement? run = null;
        foreach (var part in tree.EnumerateObject())
        {
            if (part.NameEquals("variables"))
                ReadVariables(part.Value);
            else if (part.NameEquals("run"))
                run = part.Value;
            else
                throw Mistake(part.Name, "a tree has only \"variables\" and \"run\"");
        }
        // The task to run is read after the variables, because it refers to them, but may stand before them in the text.
        if (run is not { } root)
            throw Mistake("run", "the task to run is missing");
        // Reading the tasks may add variables, because other trees that they include declare their own.
        var first = ReadTask(root, "run");
        return ([.. variables.Values], first);
    }

    private void ReadVariables(JsonElement declarations)
    {
        if (declarations.ValueKind != JsonValueKind.Object)
            throw Mistake("variables", "write them as an object: { \"Enemy\": \"object\" }");
        foreach (var (name, declaration) in declarations.EnumerateObject().Select(item => (item.Name, item.Value)))
        {
            var entry = $"variables/{name}";
            var (kind, first) = NameAndContent(declaration, entry, "a kind, alone or with a first value: { \"float\": 30 }");
            if (!TreeTypes.Variables.TryGetValue(kind, out var type))
                throw Mistake(entry, $"there is no kind \"{kind}\". Known are {string.Join(", ", TreeTypes.Variables.Keys)}");
            // An included tree may declare a variable that exists already, if the kind is the
            // same. The earlier first value stays: with { "float": 30 } in the including tree and
            // "float" here, the variable starts at 30. A different kind goes on to TryAdd, which
            // fails.
            if (includedBy.Length > 0 && variables.TryGetValue(name, out var known) && known.SharedType == type)
                continue;
            if (!variables.TryAdd(name, new VariableDefinition(name, type, ReadValue(first, ValueTypeOf(type), entry))))
                throw Mistake(entry, "this variable is declared twice");
        }
    }

    /// <summary>
    /// After the name, an object gives fields and, under "do", the tasks below; an array gives only
    /// the tasks below; any other value sets the first field. So { "Flee": "$Enemy" } sets Target,
    /// the first field of Flee.
    /// </summary>
    private TaskDefinition ReadTask(JsonElement task, string entry)
    {
        var (name, content) = NameAndContent(
            task, entry, "a task's name, alone or with fields: { \"Wait\": { \"seconds\": 2 } }");
        entry = $"{entry}/{name}";
        if (name == OtherTree)
            return ReadOther(content, entry);
        if (!TreeTypes.Tasks.TryGetValue(name, out var type))
            throw Mistake(entry, $"there is no task \"{name}\"");
        var settings = new List<FieldSetting>();
        JsonElement? below = null;
        if (content is { ValueKind: JsonValueKind.Object } fields)
        {
            foreach (var field in fields.EnumerateObject())
            {
                // "do" is matched exactly, whereas field names may differ in case.
                if (field.NameEquals("do"))
                    below = field.Value;
                else
                    settings.Add(ReadField(type, field.Name, field.Value, fields, entry));
            }
        }
        else if (content is { ValueKind: JsonValueKind.Array })
        {
            // An array is taken as the tasks below, so a first field that needs an array must be
            // written with its name.
            below = content;
        }
        else if (content is { } value)
        {
            var first = TreeTypes.FieldsOf(type).FirstOrDefault() ?? throw Mistake(entry, "this task has no fields");
            settings.Add(ReadField(type, first.Name, value, default, entry));
        }
        return new TaskDefinition(type, [.. settings], ReadChildren(type, below, entry));
    }

    /// <summary>Reads another tree. It shares this tree's variables, and may declare more for both.</summary>
    private TaskDefinition ReadOther(JsonElement? name, string entry)
    {
        // An included tree is looked for in the folder of the file that names it, not in that of
        // the outermost tree.
        var path = Path.Combine(Path.GetDirectoryName(source) ?? "", $"{name}.json");
        if (!File.Exists(path))
            throw Mistake(entry, $"there is no tree \"{name}\" beside this one");
        string[] including = [.. includedBy, source];
        // Only the trees on the way down to this one are compared. If A includes B and B includes
        // A, the list is [A, B] and A is refused; otherwise reading would never end. Including one
        // tree twice side by side is allowed.
        if (including.Contains(path))
            throw Mistake(entry, $"the tree \"{name}\" would include itself");
        // The new reader has its own source, so its messages name the other file. Only the task is
        // taken from the result, because the variables are already in the shared dictionary.
        return new TreeReader(path) { variables = variables, includedBy = including }.Read(File.ReadAllText(path)).Run;
    }

    /// <summary>
    /// A parent task needs at least one task below it, and other tasks may have none.
    /// </summary>
    private TaskDefinition[] ReadChildren(Type type, JsonElement? below, string entry)
    {
        if (!type.IsSubclassOf(typeof(ParentTask)))
            return below is null ? [] : throw Mistake(entry, "this task has no others below it");
        if (below is not { ValueKind: JsonValueKind.Array } list || list.GetArrayLength() == 0)
            throw Mistake(entry, "list the tasks below it: { \"do\": [ ... ] }");
        // HasOneChild can only be asked of an object, so a task is created just for the question.
        // With a single child the answer doesn't matter and none is created.
        if (list.GetArrayLength() > 1 && ((ParentTask)Activator.CreateInstance(type)!).HasOneChild)
            throw Mistake(entry, "only one task can stand below it: put the others into a Sequence");
        return [.. list.EnumerateArray().Select((child, index) => ReadTask(child, $"{entry}[{index}]"))];
    }

    /// <summary>Reads "name", or an object that has only this name, with its content.</summary>
    private (string Name, JsonElement? Content) NameAndContent(JsonElement element, string entry, string expected)
    {
        // Null content means that the name stood alone. { "name": null } gives an element of the
        // kind Null instead.
        if (element.ValueKind == JsonValueKind.String)
            return (element.GetString()!, null);
        // An empty object and one with two names are both refused, since neither tells which name
        // is meant.
        if (element.ValueKind != JsonValueKind.Object || element.EnumerateObject().Count() != 1)
            throw Mistake(entry, $"write {expected}");
        var only = element.EnumerateObject().First();
        return (only.Name, only.Value);
    }

    /// <summary>
    /// Returns the exception instead of throwing it, so that callers can write throw within an
    /// expression.
    /// </summary>
    private InvalidDataException Mistake(string entry, string problem) => new($"{source}, {entry}: {problem}.");
}
