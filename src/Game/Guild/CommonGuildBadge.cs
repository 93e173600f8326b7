namespace Varno.Game.Guild;

/// <summary>A guild's badge.</summary>
public sealed class CommonGuildBadge : Component
{
    /// <summary>The hue that requests and records tell. All guilds have the same.</summary>
    public const float BadgeColor = 0;

    [Bound] private ImageSpriteSwitcher _badge = null!;
    [Bound] private SceneObject ribbon = null!;
    [Bound] private Text textName = null!;

    public int BadgeIndex { get => _badge.CurrentIndex; set => _badge.ChangeImage(value); }
    /// <summary>What is written across it, where there is room for that.</summary>
    public string Lettering
    {
        set
        {
            ribbon.IsOn = value.Length > 0;
            textName.Value = value;
        }
    }

    public int BadgeCount => _badge.Count;

    public void Setup(int badgeIndex, float color) => BadgeIndex = badgeIndex;
}
