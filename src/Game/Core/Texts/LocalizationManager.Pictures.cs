namespace Varno.Game;

/// <summary>The pictures that have words in them: where they lie, and those that are there.</summary>
public sealed partial class LocalizationManager
{
    public readonly Dictionary<string, Texture> dictCacheTexture = [];

    /// <summary>The folder of the language's pictures.</summary>
    public static string FilePath => "Localization/" + Now switch
    {
        Language.Unknown or Language.English => "EN",
        Language.ChineseSimplified => "CHS",
        Language.Japanese => "JP",
        Language.Thai => "TH",
        Language.French => "FR",
        Language.GER => "DE",
        Language.RUS => "RU",
        Language.SPA => "SPA",
        Language.POR => "POR",
        Language.KOR => "KOR",
        _ => "CHT",
    } + "/";

    public void GetL10nRawImage(L10nRawImage.ImageType imageType, VarnoWebRequestLoad.LoadType p_loadType, bool p_save2Local, string p_textureName, Action<byte[]?, string?>? p_cb)
    {
        string path = FilePath + imageType + "/" + p_textureName;
        VarnoWebRequestLoad.LoadingFlg flags = VarnoWebRequestLoad.LoadingFlg.READ_ALL_BYTE | (p_save2Local ? VarnoWebRequestLoad.LoadingFlg.SAVE_TO_LOCAL : 0);
        VarnoWebRequestLoad.Instance.Load(p_loadType, path, flags, p_cb, CrcDict.GetValueOrDefault(path)?.Crc ?? "");
    }

    /// <summary>A picture for whoever wants to show it; none when it can't be had.</summary>
    public void GetL10nTexture(L10nRawImage.ImageType imageType, string name, Action<Texture?> callback)
    {
        if (dictCacheTexture.TryGetValue(name, out Texture? known))
        {
            callback(known);
            return;
        }
        Language language = Now;
        GetL10nRawImage(imageType, VarnoWebRequestLoad.LoadType.L10N_TEXTURE, true, name, (bytes, _) =>
        {
            // Two may have asked for it at the same time, and the language may have changed on the way.
            if (language != Now) return;
            if (!dictCacheTexture.TryGetValue(name, out Texture? texture) && bytes is { Length: > 0 } && (texture = Textures.FromFile(name, bytes)) is not null) dictCacheTexture[name] = texture;
            callback(texture);
        });
    }

    public void ClearTextureCache(bool gc)
    {
        if (dictCacheTexture.Count == 0) return;
        foreach (Texture t in dictCacheTexture.Values) Textures.Free(t);
        dictCacheTexture.Clear();
        if (gc) GC.Collect();
    }

    public void ClearSingleTextureCache(string key)
    {
        if (dictCacheTexture.Remove(key, out Texture? texture)) Textures.Free(texture);
    }

    private void RefreshPictures()
    {
        ClearTextureCache(true);
        foreach (L10nRawImage image in Scenes.FindAll<L10nRawImage>()) image.UpdateImageImmediate();
    }
}
