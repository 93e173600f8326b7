using Varno.Game.Heroes;

namespace Varno.Screens.Heroes;

/// <summary>The next star of a weapon or a chip: what it brings, which skill it opens, and what it costs.</summary>
public sealed class StarPanel : Component
{
    [Bound] private StarClearComponent stars = null!;
    [Bound] private StatusRows values = null!;
    [Bound] private SkillButton opened = null!;
    [Bound] private SceneObject atTop = null!, priceGroup = null!, notYours = null!;
    [Bound] private CostRow cost = null!;
    [Bound] private Button starButton = null!;
    [Bound] private Text textTitle = null!;

    private Action? _go;

    /// <param name="next">Null when there is no further star.</param>
    /// <param name="skill">The skill that it opens or makes stronger, or 0.</param>
    /// <param name="skillLevel">The level whose numbers the skill's text tells.</param>
    public void Show(int star, STAR_TABLE? next, WeaponStatus now, WeaponStatus then, int skill, bool isOwned, Action go, int skillLevel = 1)
    {
        _go = go;
        stars.SetActiveStar(star, next: true);
        values.Show(now, then);
        opened.SceneObject.IsOn = skill != 0;
        if (skill != 0) opened.Setup(skill, skillLevel, SkillButton.StatusType.DEFAULT);
        bool isThere = next is { n_MATERIAL: not 0 };
        textTitle.Key = isThere ? "STAR_NEXT" : "SORT_STAR";
        (atTop.IsOn, priceGroup.IsOn, starButton.SceneObject.IsOn, notYours.IsOn) = (!isThere, isThere, isThere, isThere && !isOwned);
        starButton.Interactable = isThere && cost.Show(next!.n_MATERIAL) && isOwned;
    }

    public void OnGo() => _go?.Invoke();
}
