using System.Reflection;
using System.Text;

namespace Varno.AssetBuilder;

/// <summary>Writes a first layout for a screen class: a node for each field that wants one and a button for each operation that a click would call.</summary>
internal static class LayoutDraft
{
    // The first that fits counts, so what derives from another stands before it.
    private static readonly (Type Field, string Node)[] Nodes =
    [
        (typeof(Button), """<button id="{0}" w="280" h="64" text="{0}"/>"""),
        (typeof(Toggle), """<toggle id="{0}" w="280" h="48" text="{0}"/>"""),
        (typeof(ToggleGroup), """<tabs id="{0}" w="600" h="79"><tab text="1" start="on"/><tab text="2"/></tabs>"""),
        (typeof(Slider), """<slider id="{0}" w="400" h="64"/>"""),
        (typeof(InputField), """<input id="{0}" w="480" h="80" hinttext="{0}"/>"""),
        (typeof(Dropdown), """<dropdown id="{0}" w="400" h="64"/>"""),
        (typeof(LoopScroll), """<looplist id="{0}" w="800" h="400" bar="auto"/>"""),
        (typeof(ScrollView), """<scroll id="{0}" w="800" h="400" bar="auto"/>"""),
        (typeof(GridLayout), """<grid id="{0}" w="800" h="200"/>"""),
        (typeof(Gauge), """<gauge id="{0}" w="400" h="24"/>"""),
        (typeof(RedMark), """<dot id="{0}"/>"""),
        (typeof(Text), """<label id="{0}" w="400" h="40" text="{0}"/>"""),
        (typeof(RawImage), """<raw id="{0}" w="200" h="200"/>"""),
        (typeof(Image), """<icon id="{0}" w="64" h="64" icon="box" color="glaze"/>"""),
        (typeof(Graphic), """<hit id="{0}" w="200" h="200"/>"""),
        (typeof(Component), """<box id="{0}" class="{1}" w="200" h="100"/>"""),
    ];

    public static int Run(string name)
    {
        AssetCheckStep.LoadClasses();
        if (ComponentTypes.Find(name, typeof(Component)) is not { } type)
        {
            Console.Error.WriteLine($"there is no class {name}");
            return 1;
        }
        Console.Write(Of(type));
        return 0;
    }

    public static string Of(Type type)
    {
        string name = type.Name.EndsWith("UI", StringComparison.Ordinal) ? type.Name[..^2] : type.Name, key = KeyOf(name);
        bool isPage = TemplateFields.Of(type).Members.Any(m => m.Name == "EnableTopResident");
        List<string> parts = Parts(type, key);
        // A list that stands alone fills the page.
        bool isList = parts.TrueForAll(part => part.StartsWith("<looplist", StringComparison.Ordinal) || part.StartsWith("<emptynote", StringComparison.Ordinal));
        var text = new StringBuilder($"<screen class=\"{type.Name}\"");
        if (isPage) text.Append($" EnableTopResident=\"true\" EnableBackground=\"true\" UIName=\"{key}_TITLE\" Background=\"PageForge\"");
        text.Append(">\n  <panel l=\"48\" t=\"128\" r=\"48\" b=\"32\">\n");
        if (isList) Write("    ", parts.Select(part => part.Replace("w=\"800\" h=\"400\"", "l=\"20\" t=\"20\" r=\"16\" b=\"20\" gap=\"8\"", StringComparison.Ordinal)));
        else
        {
            text.Append("    <column l=\"24\" t=\"24\" r=\"24\" b=\"24\" gap=\"8\" stretch=\"false\">\n");
            Write("      ", parts);
            text.Append("    </column>\n");
        }
        text.Append("  </panel>\n");
        foreach ((string id, Type cell, _) in Bound(type).Where(field => IsCell(field.Name)))
        {
            text.Append($"  <template id=\"{id}\" at=\"top\" h=\"104\"");
            if (!cell.IsSubclassOf(typeof(Component)))
            {
                text.Append("/>\n");
                continue;
            }
            text.Append($" class=\"{cell.Name}\">\n    <part part=\"row\" color=\"porcelain\"/>\n    <row l=\"24\" r=\"24\" gap=\"16\" align=\"0 0.5\" stretch=\"false\">\n");
            Write("      ", Parts(cell, key));
            text.Append("    </row>\n  </template>\n");
        }
        return text.Append("</screen>\n").ToString();

        void Write(string indent, IEnumerable<string> lines)
        {
            foreach (string line in lines) text.Append(indent).Append(line).Append('\n');
        }
    }

    private static bool IsCell(string name) => name.EndsWith("cell", StringComparison.OrdinalIgnoreCase);

    /// <summary>The fields that want a node, or several: an array and a list have their elements' type.</summary>
    private static IEnumerable<(string Name, Type Type, bool IsMany)> Bound(Type type) =>
        from m in TemplateFields.Of(type).Members
        where m.IsDefined(typeof(BoundAttribute))
        let field = TemplateFields.TypeOf(m)
        let one = field.IsArray ? field.GetElementType()! : field.IsGenericType ? field.GetGenericArguments()[0] : field
        select (m.Name, one, one != field);

    private static List<string> Parts(Type type, string key)
    {
        List<string> parts = [];
        foreach ((string id, Type field, bool isMany) in Bound(type).Where(field => !IsCell(field.Name)))
        {
            string node = id == "emptyNote" ? $"<emptynote id=\"{{0}}\" key=\"{key}_EMPTY\"/>" : Node(field);
            parts.AddRange(Enumerable.Repeat(string.Format(null, node, id, field.Name), isMany ? 2 : 1));
        }
        parts.AddRange(from m in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly)
            where m.Name.StartsWith("On", StringComparison.Ordinal) && m.GetParameters().Length == 0
            let name = m.Name[(m.Name.StartsWith("OnClick", StringComparison.Ordinal) ? 7 : 2)..]
            select $"<button name=\"{name}\" w=\"280\" h=\"64\" text=\"{name}\" click=\"{m.Name}\"/>");
        return parts;
    }

    /// <summary>MailSelect has the texts MAIL_SELECT_TITLE and so on.</summary>
    private static string KeyOf(string name) => string.Concat(name.Select((c, i) => i > 0 && char.IsUpper(c) && !char.IsUpper(name[i - 1]) ? "_" + c : c.ToString())).ToUpperInvariant();

    private static string Node(Type field) => Nodes.FirstOrDefault(n => n.Field.IsAssignableFrom(field)).Node ?? """<box id="{0}" w="200" h="100"/>""";
}
