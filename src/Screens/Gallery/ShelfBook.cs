using Varno.Game.Gallery;
using Varno.Screens.Heroes;
using Varno.Screens.Rewards;

namespace Varno.Screens.Gallery;

/// <summary>The book on the pages of a hero or a weapon: enters what is earned, otherwise tells what is still to do.</summary>
public sealed class ShelfBook : Component
{
    [TemplateField] public GalleryType Kind = GalleryType.Character;

    [Bound] private Text textBook = null!;
    [Bound] private SceneObject m_bookFrame = null!;

    private ShowcaseUI Screen => field ??= SceneObject.GetAbove<ShowcaseUI>()!;

    public void Refresh()
    {
        int id = Screen.Shown;
        SceneObject.IsOn = Kind == GalleryType.Character ? Net.dicCharacter.ContainsKey(id) : Net.dicWeapon.ContainsKey(id);
        GalleryCalcResult entered = GalleryHelper.Instance.GalleryCalculationProgress(id, Kind);
        textBook.Value = $"{Texts.GetStr("HOME_SHELF")} {(entered.m_a * 100 / Math.Max(1, entered.m_b)).Percent()}";
        m_bookFrame.IsOn = SceneObject.IsOn && Entries.Ready(Kind, id).Count > 0;
    }

    public void OnClickBookBtn()
    {
        // Who has come here from there only goes back.
        if (!m_bookFrame.IsOn && UI.Find(IllustrationTargetUI.Id) is not null) Screen.OnClickCloseBtn();
        else if (!m_bookFrame.IsOn) UI.Open(IllustrationTargetUI.Id, window => window.Setup(Kind, Screen.Shown), closed: Screen.Refresh);
        else Entries.Enter(Kind, Screen.Shown, () =>
        {
            if (!Exists(this)) return;
            Screen.Celebrate(Transform.Position);
            Screen.Refresh();
        });
    }
}
