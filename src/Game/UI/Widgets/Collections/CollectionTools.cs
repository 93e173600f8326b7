namespace Varno.Game;

/// <summary>A page with such a line above its list.</summary>
public interface ISortedPage
{
    /// <summary>Asks for another order.</summary>
    void OnClickSortBtn();
    /// <summary>Shows the list from its other end.</summary>
    void Turn();
    void SwitchPinning() { }
}

/// <summary>The line above a collection: how much of it there is, pins, order, direction.</summary>
public sealed class CollectionTools : Component
{
    private const float Down = 270, Up = 90;

    [Bound] private RectTransform orderArrow = null!;
    [Bound] private Text textOrder = null!, textCount = null!;
    [Bound] private SceneObject OnFavoriteImg = null!, FavoriteBtn = null!;

    /// <summary>Off for collections without pins.</summary>
    [TemplateField] public bool Pins = true;

    private ISortedPage Page => SceneObject.GetAbove<ISortedPage>()!;

    public bool IsPinning { get => OnFavoriteImg.IsOn; set => OnFavoriteImg.IsOn = value; }

    protected override void OnCreated() => FavoriteBtn.IsOn = Pins;

    /// <param name="isTooMuch">There is no room for so much.</param>
    public void Show(string count, string order, bool descend, bool isTooMuch = false)
    {
        (textCount.Value, textCount.Color, textOrder.Key) = (count, isTooMuch ? CommonIconBase.Short : Theme.Color("porcelain"), order);
        orderArrow.LocalEuler = new(0, 0, descend ? Down : Up);
    }

    public void OnSetFavorite() => Page.SwitchPinning();
    public void OnClickSortBtn() => Page.OnClickSortBtn();
    public void OnSortOrder() => Page.Turn();
}
