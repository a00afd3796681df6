package eu.zefo.ticket

import android.content.Context
import android.graphics.Bitmap
import android.graphics.BitmapFactory
import android.graphics.Matrix
import android.net.Uri
import androidx.exifinterface.media.ExifInterface
import java.io.ByteArrayOutputStream
import java.io.IOException
import java.io.InputStream
import kotlin.math.max
import kotlin.math.min

/** Enough to read a receipt's small print, and little enough to travel. */
private const val LONGEST_SIDE = 2000

/** What a photo may take on its way to the server; the last quality is taken as it comes. */
private const val MOST_BYTES = 900_000
private val QUALITIES = listOf(80, 65, 50)

/** The photo at an address, no larger than needed and turned as it was taken. */
internal fun uprightPhoto(context: Context, uri: String): Bitmap {
  // What a reader gives may be null: measuring a photo gives no photo.
  fun <T> read(reader: (InputStream) -> T): T {
    val stream = context.contentResolver.openInputStream(Uri.parse(uri))
      ?: throw IOException("The photo can't be opened")
    return stream.use(reader)
  }

  val size = BitmapFactory.Options().apply { inJustDecodeBounds = true }
  read { BitmapFactory.decodeStream(it, null, size) }
  val longest = max(size.outWidth, size.outHeight)
  if (longest <= 0) throw IOException("Not a photo")

  val options = BitmapFactory.Options().apply {
    // A whole photo takes tens of megabytes: it is halved while it is read, as long as it stays large enough.
    inSampleSize = Integer.highestOneBit(max(1, longest / LONGEST_SIDE))
  }
  val photo = read { BitmapFactory.decodeStream(it, null, options) } ?: throw IOException("Not a photo")
  val turn = read { ExifInterface(it) }
  val scale = min(1f, LONGEST_SIDE.toFloat() / max(photo.width, photo.height))
  val matrix = Matrix().apply {
    postScale(if (turn.isFlipped) -scale else scale, scale)
    postRotate(turn.rotationDegrees.toFloat())
  }
  val upright = Bitmap.createBitmap(photo, 0, 0, photo.width, photo.height, matrix, true)
  if (upright !== photo) photo.recycle()
  return upright
}

internal fun jpegOf(photo: Bitmap): ByteArray {
  val written = QUALITIES.asSequence().map { quality ->
    ByteArrayOutputStream().also { photo.compress(Bitmap.CompressFormat.JPEG, quality, it) }.toByteArray()
  }
  return written.firstOrNull { it.size <= MOST_BYTES } ?: written.last()
}
