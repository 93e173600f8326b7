using System.Text;

namespace Varno.AssetBuilder;

/// <summary>A weapon that nobody has modelled yet borrows the model of another, of its own type if there is one: so it can be held and tried.</summary>
internal sealed class WeaponModelStep : IAssetStep
{
    public int Order => 35;                                // when the tables are read, and before the models are checked

    public void Run(Build build)
    {
        var rigs = new Dictionary<string, AssetSource>(StringComparer.OrdinalIgnoreCase);
        foreach (AssetSource rig in build.Bundles.Values.SelectMany(b => b).Where(a => a.Kind == "rig"))
            if (!rigs.TryAdd(rig.Name, rig)) build.Fault($"{rig.File}: {rigs[rig.Name].File} is a rig {rig.Name}, too");
        var weapons = build.Tables["WEAPON_TABLE"].Cells.ToLookup(c => c.Id)
            .Select(row => (Id: row.Key, Model: Cell(row, "s_MODEL"), Type: Cell(row, "n_TYPE"))).Where(w => w.Model.Length > 0).ToLookup(w => rigs.ContainsKey(w.Model));
        foreach ((int id, string model, string type) in weapons[false].DistinctBy(w => w.Model))
        {
            if (weapons[true].OrderBy(w => w.Type != type).FirstOrDefault().Model is not { } lender) continue;
            AssetSource lent = rigs[lender];
            build.StandIn("model", model, $"WEAPON_TABLE {id} s_MODEL");
            build.Add("newmodel/weapon/" + model, model, "rig", lent.File, Encoding.UTF8.GetBytes(lent.Text.Replace("rig " + lender, "rig " + model)));
        }
    }

    private static string Cell(IEnumerable<(int Id, string Column, string Value)> row, string column) => row.FirstOrDefault(c => c.Column == column).Value ?? "";
}
