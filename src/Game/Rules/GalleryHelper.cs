namespace Varno.Game;

/// <summary>The rules of the Shelf: how far each gallery is.</summary>
public sealed partial class GalleryHelper : ManagedSingleton<GalleryHelper>
{
    public override void Initialize() { }
    public override void Dispose() { }

    public GalleryCalcResult GalleryGetCharactersExp() => GalleryGetGalleryTypeExp(GalleryType.Character);
    public GalleryCalcResult GalleryGetWeaponsExp() => GalleryGetGalleryTypeExp(GalleryType.Weapon);
    public GalleryCalcResult GalleryGetCardsExp() => GalleryGetGalleryTypeExp(GalleryType.Card);

    /// <summary>A gallery's experience and level.</summary>
    public GalleryCalcResult GalleryGetGalleryTypeExp(GalleryType type)
    {
        int total = PlayerNetManager.Instance.galleryInfo.GalleryExpList.Where(e => e.GalleryType == (int)type).Sum(e => e.Exp);
        return new() { m_totalExp = total, m_lv = Levels.OfGallery(VarnoDataManager.Instance.EXP_TABLE_DICT, total)?.n_ID ?? 0 };
    }
}
