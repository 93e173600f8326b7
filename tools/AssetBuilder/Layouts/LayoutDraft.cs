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
        var text = new StringBuilder($"<screen class=\"{type.Name}\">\n  <panel l=\"48\" t=\"128\" r=\"48\" b=\"32\">\n    <column l=\"24\" t=\"24\" r=\"24\" b=\"24\" gap=\"8\" stretch=\"false\">\n");
        var below = new StringBuilder();
        foreach (MemberInfo m in TemplateFields.Of(type).Members.Where(m => m.IsDefined(typeof(BoundAttribute))))
        {
            Type field = TemplateFields.TypeOf(m);
            bool many = field.IsArray || field.IsGenericType;
            if (many) field = field.IsArray ? field.GetElementType()! : field.GetGenericArguments()[0];
            // A cell is copied by its list; the draft can't know the cell's class.
            if (m.Name.EndsWith("cell", StringComparison.OrdinalIgnoreCase)) below.Append($"  <template id=\"{m.Name}\" at=\"top\" h=\"104\"{(field.IsSubclassOf(typeof(Component)) ? $" class=\"{field.Name}\"" : "")}/>\n");
            else
                for (int i = 0; i < (many ? 2 : 1); i++) text.Append("      ").AppendFormat(null, Node(field), m.Name, field.Name).Append('\n');
        }
        foreach (MethodInfo m in type.GetMethods(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
            if (m.Name.StartsWith("OnClick", StringComparison.Ordinal) && m.GetParameters().Length == 0)
                text.Append($"      <button name=\"{m.Name[7..]}\" w=\"280\" h=\"64\" text=\"{m.Name[7..]}\" click=\"{m.Name}\"/>\n");
        return text.Append("    </column>\n  </panel>\n").Append(below).Append("</screen>\n").ToString();
    }

    private static string Node(Type field) => Nodes.FirstOrDefault(n => n.Field.IsAssignableFrom(field)).Node ?? """<box id="{0}" w="200" h="100"/>""";
}
