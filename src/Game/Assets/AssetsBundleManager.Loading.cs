namespace Varno.Game;

/// <summary>The way of one bundle: from the disk or the server into memory, and out again.</summary>
public sealed partial class AssetsBundleManager
{
    private IEnumerator<Wait?> LoadBundle(string name, AssetKeepMode keepMode)
    {
        GetFileInfo(name, out AssetbundleId? id);
        if (id is null && BuiltInAssets.Has(name)) yield break;
        if (id is null)
        {
            Log.Error("Id is null, bundleName = " + name);
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, false);
            yield break;
        }
        // Large ones are worth keeping: the next scene will want them again.
        if (keepMode == AssetKeepMode.KEEP_IN_SCENE && id.size >= TRIGGER_CACHE_HIGH_USAGE) keepMode = AssetKeepMode.KEEP_ALWAYS;
        while (!IsLoadManifest) yield return null;
        if (DownloadingList.Contains(name))
        {
            while (DownloadingList.Contains(name)) yield return null;
            // Whoever was faster may only have fetched it.
            if (keepMode == AssetKeepMode.KEEP_NO || dictBundleInfo.ContainsKey(name)) yield break;
        }
        DownloadingList.Add(name);
        try
        {
            if (keepMode != AssetKeepMode.KEEP_NO)
            {
                // Side by side: a page is made of dozens of small ones, and each takes a few frames.
                Routine[] needs = [.. manifest.Direct(name).Where(need => !dictBundleInfo.ContainsKey(need)).Select(need => StartRoutine(LoadBundle(need, keepMode)))];
                while (Array.Exists(needs, need => need.IsRunning)) yield return null;
            }
            if (dictBundleInfo.ContainsKey(name)) yield break;

            string file = System.IO.Path.Combine(KeptFolder, id.hash);
            if (GetFileInfo(name, out _) == FileInfo.LOAD_FROM_DISK && VarnoWebRequestLoad.Read(file) is { } scrambled)
            {
                AssetBundle? kept = null;
                bool read = false;
                Unpack(scrambled, id, keepMode, bundle => (kept, read) = (bundle, true));
                while (!read) yield return null;
                if (kept is not null)
                {
                    dictBundleInfo[name] = new(kept, keepMode);
                    yield break;
                }
            }
            yield return Wait.For(Download(name, id, keepMode, file));
        }
        finally
        {
            DownloadingList.Remove(name);
            if (DownloadingList.Count == 0) SavePlayerPrefsCRC();
        }
    }

    private IEnumerator<Wait?> Download(string name, AssetbundleId id, AssetKeepMode keepMode, string file)
    {
        while (true)
        {
            GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, true);
            using WebRequest www = Web.Get(Path + Uri.EscapeDataString(name));
            while (!www.IsDone)
            {
                DownloadProgress = www.Progress;
                GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, true);
                yield return null;
            }
            while (!FrameShare.HasRoom()) yield return null;
            // Only what is whole counts as kept; a damaged file would otherwise stay current for good.
            AssetBundle? bundle = null;
            if (www.Outcome == WebOutcome.Ok && www.Body!.Length == id.size)
            {
                bool read = false;
                Unpack([.. www.Body], id, keepMode, b => (bundle, read) = (b, true));
                while (!read || !FrameShare.HasRoom()) yield return null;
            }
            if (bundle is not null)
            {
                (DownloadProgress, retryCount) = (1, 0);
                if (AppFiles.WriteSafely(file, www.Body, isIrreplaceable: false)) (dictLocalBundleCrc[name], keptChanged) = (id.crc, true);
                else _lacksRoom = true;
                if (keepMode == AssetKeepMode.KEEP_NO) bundle.Unload(false);
                else dictBundleInfo[name] = new(bundle, keepMode);
                yield break;
            }
            DownloadProgress = 0;
            if (retryCount <= AssetBundleScriptableObject.Instance.m_retryCountMax)
            {
                CountFailure();
                yield return Wait.RealSeconds(AssetBundleScriptableObject.Instance.m_retryTime);
                continue;
            }
            Log.Error("AssetBundle loading fail,bundleName:" + name);
            if (!_asksToRetry) AskToRetry();
            while (_asksToRetry) yield return null;
        }
    }

    private void CountFailure()
    {
        if (GameTime.RealNow >= _round.Ends) _round = (GameTime.RealNow + AssetBundleScriptableObject.Instance.m_retryTime, 0);
        if (_round.Failed++ < CountedTogether) retryCount++;
    }

    /// <summary>Many load side by side. Those that fail together ask once.</summary>
    private void AskToRetry()
    {
        _asksToRetry = true;
        // A change of the scene may throw the question away.
        VarnoGameManager.Instance.ShowRetryMsg(Retry, GiveUp).backToHometopCB = Retry;

        void Retry() => (_asksToRetry, retryCount) = (false, 0);

        void GiveUp()
        {
            if (VarnoGameManager.IsStartingUp) VarnoGameManager.Quit();
            else ReturnToTitle();
        }
    }

    private static void Unpack(byte[] scrambled, AssetbundleId id, AssetKeepMode keepMode, Action<AssetBundle?> done)
    {
        AssetBundleStream.ReadBytes(id.Keys, scrambled);
        AssetBundles.LoadFromMemory(scrambled, done, stays: keepMode != AssetKeepMode.KEEP_NO);
    }

    /// <summary>Offers to fetch everything that is missing, or tells that nothing is.</summary>
    public void LoadAllAssetBundle()
    {
        long missing = GetSizeNotyetDownload();
        if (missing == 0) VarnoGameManager.ShowTipDialogByKey("TIP_ALL_DOWNLOADED_IS_NEW");
        else AskToFetch(missing, () => UIManager.Instance.OpenLoadingUI(() => FetchMissing(Done), VarnoSceneManager.LoadingType.FULL), null);

        static void Done()
        {
            PatchLoadHelper.Instance.CountAgain();
            UIManager.Instance.CloseLoadingUI(null);
        }
    }

    /// <summary>Fetches everything that is missing. On a full disk none of it would stay: the player may make room and try again, or go on without.</summary>
    internal void FetchMissing(Callback done)
    {
        _lacksRoom = false;
        LoadAssets([.. GetListNotyetDownload()], () =>
        {
            if (_lacksRoom) VarnoGameManager.Instance.ShowRetryMsg(FileTrouble.Saving, () => FetchMissing(done), done, "COMMON_TIP");
            else done();
        }, AssetKeepMode.KEEP_NO);
    }

    /// <summary>Asks whether so many bytes may be fetched now.</summary>
    internal static void AskToFetch(long bytes, Callback yes, Callback? no) => UI.Open(CommonUI.Urgent, box =>
    {
        box.YesSE = SystemSE.OK;
        box.SetupYesNO(Texts.GetStr("NETWORK_DOWNLOAD_TITLE"), SizeText(bytes, bytes > HundredthOfMegabyte ? "F2" : "F4"), Texts.GetStr("NETWORK_DOWNLOAD_YES"), Texts.GetStr("NETWORK_DOWNLOAD_NO"), yes, no);
    });

    /// <summary>Gives up what the last scene needed; forced, everything.</summary>
    public void UnloadAllBundleCache(Callback? callback, bool forceClear)
    {
        StartRoutine(Unload());

        IEnumerator<Wait?> Unload()
        {
            HashSet<string> kept = new(StringComparer.OrdinalIgnoreCase);
            if (!forceClear)
                foreach ((string name, AssetbundleInfo info) in dictBundleInfo)
                    if (info.KeepMode == AssetKeepMode.KEEP_ALWAYS) kept.UnionWith(manifest.All(name).Append(name));
            foreach (string name in dictBundleInfo.Keys.Where(n => !kept.Contains(n)).ToArray())
            {
                while (!FrameShare.HasRoom()) yield return null;
                if (dictBundleInfo.Remove(name, out AssetbundleInfo? info)) info.Bundle.Unload(false);
            }
            yield return null;
            if (forceClear) AssetBundles.UnloadAll();
            callback.CheckTargetToInvoke();
        }
    }

    /// <summary>Gives up all loading, and with it everybody who waits for some of it.</summary>
    public void ReturnToTitle()
    {
        UIManager.Instance.UpdateLoadingBlock(false);
        StopAllRoutines();
        DownloadingList.Clear();
        (_asksToRetry, retryCount) = (false, 0);
        GenericEventManager.Instance.NotifyEvent(EventManager.ID.UPDATE_DOWNLOAD_BAR, false);
        UIManager.Instance.ForgetLoads();
        VarnoSceneManager.Instance.ChangeScene(VarnoSceneManager.SCENE_NAME_SWITCH, VarnoSceneManager.LoadingType.DEFAULT);
    }
}
