package phone;

import com.facebook.appevents.a.AdJniHelper;
import java.util.HashMap;
import java.util.HashSet;
import java.util.Map;
import java.util.Set;

/**
 * A little ad network: loads, prices and shows units, and covers the game with one full-screen ad at a time.
 */
public final class AdNetwork {
    private enum Kind { BANNER, INTERSTITIAL, VIDEO }

    private final Later later;
    private final Map<String, Kind> kinds = new HashMap<>();
    private final Set<String> loaded = new HashSet<>();
    /**
     * The id of the full-screen ad between its show call and its close, else empty. The ad covers the game
     * once `open` is true.
     */
    private String shown = "";
    private boolean open;
    private double opened;

    AdNetwork(Later later) { this.later = later; }

    /**
     * Notes which kind of ad an id stands for. The hundreds of the type tell: 3 is a video, 4 a banner, all
     * others are interstitials.
     */
    public synchronized void register(String adId, int adType) {
        kinds.put(adId, adType / 100 == 4 ? Kind.BANNER : adType / 100 == 3 ? Kind.VIDEO : Kind.INTERSTITIAL);
    }

    /**
     * Loads an ad and reports the outcome: "loaded", "error" or nothing. An earlier load of the same ad is
     * not reported any more.
     */
    public synchronized void preload(String adId, String outcome) {
        Phone.oneOf(outcome, "loaded", "error", Phone.SILENT);
        later.drop("load " + adId);
        if (outcome.equals(Phone.SILENT)) return;
        later.in(0.1, "load " + adId, () -> AdJniHelper.nativeOnAdStartLoading(adId));
        later.in(1.0, "load " + adId, () -> {
            setLoaded(adId, outcome.equals("loaded"));
            if (outcome.equals("loaded")) {
                AdJniHelper.nativeOnAdLoaded(adId);
            } else {
                AdJniHelper.nativeOnAdLoadError(adId, false, "no fill");
            }
        });
    }

    /** Answers what an ad is worth. The outcome is a price, "slot:" with the name of a price, or "error". */
    public void queryPrice(String adId, String outcome) {
        if (outcome.equals(Phone.SILENT)) return;
        if (outcome.equals("error")) {
            later.in(0.5, "price " + adId, () -> AdJniHelper.nativeCallbackOnPriceError(adId, "no price"));
        } else if (outcome.startsWith("slot:")) {
            String slot = outcome.substring("slot:".length());
            later.in(0.5, "price " + adId, () -> AdJniHelper.nativeCallbackOnGotEncryptCPM(adId, slot));
        } else {
            float price = Float.parseFloat(outcome);
            later.in(0.5, "price " + adId, () -> AdJniHelper.nativeCallbackOnPriceReady(adId, price));
        }
    }

    /** Answers with a bid token, or with a failure when the outcome is "failed". */
    public void fetchToken(String adId, String outcome) {
        if (outcome.equals(Phone.SILENT)) return;
        if (outcome.equals("failed")) {
            Phone.after(0.5, () -> AdJniHelper.nativeOnGotQueryInfoFailed(adId));
        } else {
            Phone.after(0.5, () -> AdJniHelper.nativeOnGotQueryInfo(adId, outcome));
        }
    }

    /** Drops all answers about loads and prices of an ad that are still to come. */
    public void forget(String adId) {
        later.drop("load " + adId);
        later.drop("price " + adId);
    }

    /**
     * Shows a loaded ad, which is used up by that. An ad that cannot be shown is only reported as closed.
     */
    public synchronized void show(String adId, String outcome) {
        Phone.oneOf(outcome, "closed", "skipped", Phone.SILENT);
        boolean ready = loaded.remove(adId);
        Kind kind = kinds.getOrDefault(adId, Kind.INTERSTITIAL);
        if (outcome.equals(Phone.SILENT)) return;
        if (!ready || kind != Kind.BANNER && !shown.isEmpty()) {
            Phone.after(0.1, () -> AdJniHelper.nativeOnAdClosed(adId));
        } else if (kind == Kind.BANNER) {
            Phone.after(0.1, () -> AdJniHelper.nativeOnAdShow(adId));
        } else {
            shown = adId;
            double opening = later.now() + 0.1;
            // Tells the game that an ad is about to open. The ad opens in the next frame at the earliest, so
            // that the game can run one more frame before it.
            Phone.after(0, () -> {
                AdJniHelper.nativeOnPauseGameByAd();
                later.at(opening, "", () -> open(adId, kind == Kind.VIDEO, outcome.equals("skipped")));
            });
        }
    }

    /**
     * Returns the keys of a title and a text that stand for the ad on the screen; empty when no ad covers the
     * game.
     */
    public synchronized String screen() {
        if (!open) return "";
        boolean video = kinds.get(shown) == Kind.VIDEO;
        return video ? "phone.ad\n\nphone.video" : "phone.ad\n\nphone.interstitial";
    }

    /**
     * Closes the ad that covers the game; a reward that is not yet earned is lost. During the ad's first half
     * second nothing happens, because the second click of a double click was meant for the game.
     */
    public void close() {
        String adId;
        synchronized (this) {
            if (!open || later.now() < opened + 0.5) return;
            adId = shown;
            open = false;
            shown = "";
        }
        later.drop("screen");
        AdJniHelper.nativeOnAdClosed(adId);
    }

    private void open(String adId, boolean video, boolean skipped) {
        synchronized (this) {
            open = true;
            opened = later.now();
        }
        AdJniHelper.nativeOnAdShow(adId);
        if (video && !skipped) later.in(5, "screen", () -> AdJniHelper.nativeOnVideoAdRewardGot(adId));
        later.in(!video ? 3 : skipped ? 1 : 5.5, "screen", this::close);
    }

    private synchronized void setLoaded(String adId, boolean isLoaded) {
        if (isLoaded) {
            loaded.add(adId);
        } else {
            loaded.remove(adId);
        }
    }
}
