/*
 * Joins a main button to the sub-buttons copied from a template, and keeps both in line with the
 * menu's choice. Setup builds the units and gives each the same handler. A click comes back
 * through that handler as UpdateTabBtn on every tab, and each compares the entry with its own to
 * open, recolour its sub-buttons or close.
 */
namespace Varno.Game;

/// <summary>A tab of that menu with the buttons that open below it.</summary>
public sealed class StorageTab : Component
{
    /// <summary>At rest, and chosen.</summary>
    [TemplateField] public Color[] mainColors = [Color.White, Color.White], subColors = [Color.White, Color.White], mainTexts = [Color.Black, Color.Black], subTexts = [Color.Black, Color.Black];
    [Bound] private StorageCompUnit unitMain = null!, unitSub = null!;
    [Bound] private RectTransform subRt = null!;

    private readonly List<StorageCompUnit> listChild = [];
    private StorageInfo? storageInfo;

    public void Setup(StorageInfo entry, Action<StorageInfo> handler)
    {
        storageInfo = entry;
        // The parent link is what UpdateTabBtn later recognises a sub-entry by. The delay must be
        // copied before SetUnit reads it, so sub-buttons fade in together with their tab.
        foreach (StorageInfo sub in entry.Sub)
        {
            (sub.Parent, sub.AnimAddDelay) = (entry, entry.AnimAddDelay);
            StorageCompUnit unit = unitSub.SceneObject.Copy(subRt).Get<StorageCompUnit>()!;
            unit.SceneObject.IsOn = true;
            unit.SetUnit(sub, handler);
            listChild.Add(unit);
        }
        unitSub.Show(false);
        unitMain.SetUnit(entry, handler);
    }

    /// <summary>Follows a choice: this tab opens and goes on to one of its own, or one of its own was meant, or another tab.</summary>
    public void UpdateTabBtn(StorageInfo? entry, int subIndex)
    {
        if (entry is not null && entry == storageInfo)
        {
            SetChildrenActive(true);
            SetMainState(true);
            if (listChild.Count == 0) return;
            // Out-of-range places are pulled in: with three sub-buttons, 5 becomes 2 and -1
            // becomes 0.
            StorageCompUnit first = listChild[Math.Clamp(subIndex, 0, listChild.Count - 1)];
            first.CanPlaySE = false;
            // This calls the handler again with the sub-entry, so UpdateTabBtn is re-entered and
            // takes the branch below, which only recolours the sub-buttons; that ends the chain.
            first.OnClick();
        }
        else if (entry is not null && entry.Parent == storageInfo) listChild.ForEach(unit => SetSubState(unit.StorageInfo == entry, unit));
        else
        {
            SetMainState(false);
            SetChildrenActive(false);
        }
    }

    public void SetMainState(bool selected) => Dye(unitMain, selected, mainColors, mainTexts);
    public void SetSubState(bool selected, StorageCompUnit unit) => Dye(unit, selected, subColors, subTexts);
    public void SetChildrenActive(bool shown) => subRt.Show(shown && listChild.Count > 0);

    private static void Dye(StorageCompUnit unit, bool selected, Color[] faces, Color[] texts) => unit.Dye(selected, faces[selected ? 1 : 0], texts[selected ? 1 : 0]);

    public void UpdateHint()
    {
        unitMain.UpdateHint();
        listChild.ForEach(unit => unit.UpdateHint());
    }
}
