using System.Reflection.Metadata;
using System.Reflection.Metadata.Ecma335;
using System.Reflection.PortableExecutable;
using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>
/// Looks for keys without a text among the interface's, in layouts and in the compiled game. In code a literal such as "COMMON_OK" is such a key;
/// what looks like one and is none, or belongs to another text table, has a name of its own: it is a constant, or the name of a member.
/// The other way round, a text of another table is one that a row or the code asks for: whoever writes a new line below the wrong heading hears of it.
/// </summary>
internal sealed partial class TextKeyStep : IAssetStep
{
    private static readonly string[] Areas = ["Game", "Battle", "Screens", "Content.Heroes", "Content.Bosses", "Content.Mobs"];

    /// <summary>Screens and effects are called by such names too.</summary>
    private static readonly string[] OtherNames = ["UI_", "FX_", "OBJ_"];

    private const string Interface = "LOCALIZATION_TABLE";
    /// <summary>Any of these is shown while something loads.</summary>
    private const string Tips = "TIP_TABLE";

    /// <summary>What the compiler writes by itself.</summary>
    private const string OfPatterns = "REGEX_DEFAULT_MATCH_TIMEOUT";

    public int Order => 30;

    public void Run(Build build)
    {
        foreach (Source s in build.Of("layout", "template", "scene"))
            foreach (Match m in LayoutKey().Matches(s.Text))
                Check(build, m.Groups["key"].Value, s.Path);

        HashSet<string> named = [OfPatterns], asked = [.. build.Tables.Values.SelectMany(t => t.Cells).Select(c => c.Value)];
        foreach (string area in Areas.Prepend("Shared"))
            Read(area, code =>
            {
                named.UnionWith(Named(code));
                asked.UnionWith(Literals(code));
            });
        foreach (string area in Areas)
            Read(area, code =>
            {
                foreach (string literal in Literals(code))
                    if (Key().IsMatch(literal) && !named.Contains(literal)) Check(build, literal, $"the code of {area}");
            });
        foreach ((string key, (string table, string folder)) in build.OtherTexts)
            // Code asks for numbered ones by how they begin.
            if (table != Tips && !asked.Contains(key) && !asked.Contains(key[..(key.LastIndexOf('_') + 1)])) build.Fault($"{folder}: nobody asks for {key} in {table}; texts of screens stand below {Interface}");
    }

    private static void Read(string area, Action<MetadataReader> read)
    {
        using var file = new PEReader(File.OpenRead(Path.Combine(AppContext.BaseDirectory, $"Varno.{area}.dll")));
        read(file.GetMetadataReader());
    }

    private static void Check(Build build, string key, string where)
    {
        bool isOther = build.Tables.ContainsKey(key) || key.EndsWith("_TABLE", StringComparison.Ordinal) || Array.Exists(OtherNames, n => key.StartsWith(n, StringComparison.Ordinal));
        if (isOther || build.Texts.ContainsKey(key)) return;
        string elsewhere = build.OtherTexts.TryGetValue(key, out var text) ? $", only in {text.Table} ({text.Folder})" : "";
        build.Fault($"{where}: there is no text {key} in {Interface}{elsewhere}");
    }

    private static IEnumerable<string> Named(MetadataReader code)
    {
        foreach (FieldDefinition field in code.FieldDefinitions.Select(code.GetFieldDefinition))
        {
            yield return code.GetString(field.Name);
            if (field.GetDefaultValue() is { IsNil: false } value && code.GetConstant(value) is { TypeCode: ConstantTypeCode.String } text)
                yield return (string)code.GetBlobReader(text.Value).ReadConstant(ConstantTypeCode.String)!;
        }
    }

    private static IEnumerable<string> Literals(MetadataReader code)
    {
        UserStringHandle start = code.GetNextHandle(MetadataTokens.UserStringHandle(0));
        for (UserStringHandle h = start; !h.IsNil; h = code.GetNextHandle(h)) yield return code.GetUserString(h);
    }

    [GeneratedRegex("^[A-Z]+[0-9]*(_([A-Z]+[0-9]*|[0-9]+))+$")]
    private static partial Regex Key();

    [GeneratedRegex("""\s(key|title|hint|UIName|\w+Key)="(?<key>[A-Z0-9_]+)["]""")]
    private static partial Regex LayoutKey();
}
