using System.Reflection;

namespace Varno.AssetBuilder;

/// <summary>Sets fields of a record by their names, as FIELD=VALUE.</summary>
internal static class StageFieldValues
{
    public static void Set(object record, StageLine line, int from)
    {
        for (int i = from; i < line.Count; i++)
        {
            if (line[i] == ",") continue;
            int equals = line[i].IndexOf('=');
            FieldInfo? field = equals < 0 ? null : record.GetType().GetField(line[i][..equals]);
            if (field is null) throw line.Fault(i, $"{record.GetType().Name} has no field {line[i]}");
            if (!TemplateValues.TryRead(line[i][(equals + 1)..].Replace('/', field.FieldType == typeof(string) ? ',' : ' '), field.FieldType, out object? value)) throw line.Fault(i, $"{line[i]}: this is no {field.FieldType.Name}");
            field.SetValue(record, value);
        }
    }
}
