using System.Text.RegularExpressions;

namespace Varno.AssetBuilder;

/// <summary>Notes what the data tables and the code ask for and nobody has made.</summary>
internal sealed class StandInStep : IAssetStep
{
    /// <summary>In code an effect is told by how its name begins.</summary>
    private static readonly string[] EffectBeginnings = ["fxuse_", "fxhit_", "fxduring_", "FX_", "Fx_", "fx_", "OBJ_", "p_"];

    public int Order => 70;

    public void Run(Build build)
    {
        Log.Sink = _ => { };                               // a name without an effect is no fault, and it is listed here
        var made = build.Bundles.Values.SelectMany(b => b).ToLookup(a => a.Kind, a => a.Name);
        HashSet<string> pictures = [.. made["picture"].Concat(made["layout"]).Select(p => p[(p.LastIndexOf('/') + 1)..])], models = [.. made["rig"], .. made["template"]];
        foreach (string program in CodeShape.Programs)
            foreach (string name in CodeShape.Literals(Path.Combine(AppContext.BaseDirectory, $"Varno.{program}.dll")))
                // Some are put together from a beginning and more.
                if (Array.Exists(EffectBeginnings, b => name.StartsWith(b, StringComparison.Ordinal)) && !name.EndsWith('_') && !EffectLibrary.Knows(name) && !models.Contains(name.ToLowerInvariant()))
                    build.StandIn("effect", name, $"Varno.{program}");
        foreach ((string table, TableRows rows) in build.Tables)
            foreach ((int id, string column, string value) in rows.Cells)
            {
                string name = value.ToLowerInvariant();
                (string kind, bool there) = column switch
                {
                    "s_UICAMERA_FX" => ("effect over the picture", models.Contains(name)),
                    _ when column.EndsWith("_FX", StringComparison.Ordinal) => ("effect", EffectLibrary.Knows(value)),
                    "s_MODEL" => ("model", models.Contains(name) || EffectLibrary.Knows(value)),
                    "s_ICON" or "s_SHOWCASE" or "s_HEAD" or "s_BG" => ("picture", pictures.Contains(name) || pictures.Contains("icon_" + name)),
                    _ => ("", true),
                };
                if (there || name == "dummy") continue;
                // One row of a list brings many pictures: whoever forgot it hears of the row.
                (Match match, string list) = kind == "picture" ? build.PictureRows.Select(row => (row.Name.Match(value), row.List)).FirstOrDefault(row => row.Item1.Success) : default;
                if (match is null) build.StandIn(kind, value, $"{table} {id} {column}");
                else build.StandIn("row", match.Groups[1].Value, list);
            }
    }
}
