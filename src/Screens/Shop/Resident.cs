namespace Varno.Screens.Shop;

/// <summary>Lets the player's purse slide in over a window that sells something.</summary>
public sealed class Resident : Component
{
    private TopResidentUI? topResidentUI;

    protected override void OnStarted() => ActiveTopResidentUI();

    public void ActiveTopResidentUI()
    {
        if (topResidentUI is not null) topResidentUI.SetUIActive(true);
        else
            AssetsBundleManager.Instance.GetAssetAndAsyncLoad<SceneObject>("ui/TopResident", "TopResident", template =>
            {
                if (template is null || !Exists(this)) return;
                topResidentUI = template.Copy(Transform).Get<TopResidentUI>();
                topResidentUI?.SetUIActive(true);
            });
    }
}

/// <summary>That purse.</summary>
public sealed class TopResidentUI : Component
{
    private const float animTime = 0.3f;

    [TemplateField] public float activeY, disableY;
    [Bound] private RectTransform rect = null!;

    public void SetUIActive(bool active)
    {
        Tweens.CancelOwner(SceneObject);
        Tweens.Value(SceneObject, active ? disableY : activeY, active ? activeY : disableY, animTime, y => rect.AnchoredPosition = rect.AnchoredPosition with { Y = y }).With(Ease.CubicIn).IgnoreTimeScale();
    }
}
